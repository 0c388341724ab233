#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"

/// Something that the player owns, with its icon. The number runs to a new value, the icon bounces.
class ResourceCounter final : public Component {
public:
    Ref<Text> count;
    Ref<Image> icon;
    Maybe<Button> btnAdd;
    FIELDS(count, icon, btnAdd)

    Callback<> onAddClick;

    void Put(int value);  ///< at once
    void Show(int value); ///< runs there
    void Bounce();

private:
    void OnCreate() override;

    int mCurValue = -1;
    Ref<Tween> counting;
};

/// The player's level and the way to the next one.
class LevelCounter final : public Component {
public:
    Ref<Progress> experience;
    Ref<Text> level;
    Ref<Pop> gained;
    Ref<Button> btnProfile;
    FIELDS(experience, level, gained, btnProfile)

    void Show();
    /// What the last result brought; once.
    void ShowGain();
};

/// Shows the account on top of a window, but for what is still flying to its counter. `UpdateResource` says that it has
/// arrived, `ShowExpText` that the level's bar may fill.
class UIResourceBar final : public UIItemBase {
public:
    Ref<LevelCounter> level;
    Ref<ResourceCounter> gems, stars;
    FIELDS(level, gems, stars)

    /// So much is still on its way here.
    void Await(int gemsFlying, int starsFlying);

protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDisable() override { gemsToCome = starsToCome = 0; } // nothing flies to what is hidden
    void OnFrame() override;

private:
    void Refresh();

    int gemsToCome = 0, starsToCome = 0;
};
