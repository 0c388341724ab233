#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"

/// Shows how many diamonds, stars or snowflakes the player owns. When the number changes, it counts up or down, and the
/// icon bounces.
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

    int shownValue = -1; ///< -1 before the first number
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
    /// Shows how much experience the last run has added. Further calls show nothing until the next run.
    void ShowGain();

private:
    int shownLevel = 0; ///< 0 before the first `Show`
};

/// Shows the player's level, diamonds and stars at the top of a window. After a run, `Messages::ShowExpText` makes it
/// show the experience gained.
class UIResourceBar final : public UIItemBase {
public:
    Ref<LevelCounter> level;
    Ref<ResourceCounter> gems, stars;
    FIELDS(level, gems, stars)

    /// Leaves this many diamonds and stars out of the counters until `UpdateResource` reports that the diamonds' icons
    /// have arrived.
    void Await(int newDiamonds, int newStars);

protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDisable() override { diamondsToCome = starsToCome = 0; } // nothing flies to hidden counters
    void OnFrame() override;

private:
    void Refresh();

    int diamondsToCome = 0, starsToCome = 0;
};
