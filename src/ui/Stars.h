#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"

/// The three stars of a song.
///
///     { "name": "stars", "use": "Stars", "left": 220, "top": 150 }
class UIStarList final : public UIItemBase {
public:
    std::array<Ref<Image>, 3> star;
    FIELDS(star)

    void Show(int litStars);
};

/// A prize of a run: grey until the player wins it.
///
///     { "name": "star0", "use": "Prize", "width": 148 }
class UIPrize final : public UIItemBase {
public:
    Ref<Pop> lit;
    FIELDS(lit)

    void Show(const std::string& icon, bool isWon);
};

/// Five stars that the player taps to rate the game.
class UIStarFive final : public UIItemBase {
public:
    std::array<Ref<Button>, 5> star;
    FIELDS(star)

    Callback<int> onRated;

    void Show(int litStars);

protected:
    void OnCreate() override;
};
