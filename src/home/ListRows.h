#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

// Rows that appear between songs in a list.

/// The title of a group of songs. Can also show how many of its stars the player has won.
class UISongGroup final : public UIItemBase {
public:
    Ref<SceneObject> starsWon;
    Ref<Text> titleText, starsText;
    FIELDS(starsWon, titleText, starsText)

    void Show(const std::string& title, const std::string& won = "");
};

/// Explains how to add a favourite.
class UISongStayUp final : public UIItemBase {};

/// Opens the list of side roads.
class SideRoadsItem final : public UIItemBase {
public:
    Ref<Button> btnEnter;
    FIELDS(btnEnter)

protected:
    void OnCreate() override;
};
