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

/// Shows the account on top of a window. Who changes the account sends `UpdateResource`, and `ShowExpText` for
/// experience; until then the old values stay, so that icons can fly to them first.
class UIResourceBar final : public UIItemBase {
public:
    Ref<LevelCounter> level;
    Ref<ResourceCounter> gems, stars;
    FIELDS(level, gems, stars)

    void Refresh();
    /// So much is still on its way here.
    void Await(int gemsToCome, int starsToCome);

protected:
    void OnCreate() override;
};
