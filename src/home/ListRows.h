#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

// What stands between songs in a list.

/// The title of a group, and how many of its stars are won.
class UISongGroup final : public UIItemBase {
public:
    Ref<SceneObject> mWon;
    Ref<Text> mTitleDesc, mStarsWon;
    FIELDS(mWon, mTitleDesc, mStarsWon)

    void Show(const std::string& title, const std::string& won = "");
};

/// How a song gets onto the list of favourites.
class UISongStayUp final : public UIItemBase {};

/// The way to the other ways to play.
class SideRoadsItem final : public UIItemBase {
public:
    Ref<Button> mBtnEnter;
    FIELDS(mBtnEnter)

protected:
    void OnCreate() override;
};
