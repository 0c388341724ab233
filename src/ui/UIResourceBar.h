#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"

/// Shows how much of something the player owns. When the number changes, it counts up or down, and its icon bounces.
class ResourceCounter final : public Component {
public:
    Ref<Text> count;
    Ref<Image> icon;
    Maybe<Button> btnAdd;
    FIELDS(count, icon, btnAdd)

    Callback<> onAddClick;

    void Put(int value);  ///< changes the number at once
    void Show(int value); ///< counts up or down to the number
    void Bounce();

private:
    void OnCreate() override;

    int shownValue = -1;
    Ref<Tween> counting;
};

/// Shows the player level and the progress to the next one.
class LevelCounter final : public Component {
public:
    Ref<Progress> experience;
    Ref<Text> level;
    Ref<Pop> gained;
    Ref<Button> btnProfile;
    FIELDS(experience, level, gained, btnProfile)

    void Show();
    /// Shows the experience from the last result, only once.
    void ShowGain();
};

/// Shows what the player owns on top of a window. Leaves out what is still flying to its counter, until
/// `UpdateResource` reports that it has arrived. `ShowExpText` lets the player level's bar fill.
class UIResourceBar final : public UIItemBase {
public:
    Ref<LevelCounter> level;
    Ref<ResourceCounter> gems, stars;
    FIELDS(level, gems, stars)

    /// Leaves out this many, which are still flying here.
    void Await(int diamondsFlying, int starsFlying);

protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDisable() override { diamondsToCome = starsToCome = 0; } // nothing flies to hidden counters
    void OnFrame() override;

private:
    void Refresh();

    int diamondsToCome = 0, starsToCome = 0;
};
