#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "ui/InfiniteScroll.h"
#include "ui/SongSleeve.h"
#include "ui/WindowBase.h"

/// A style of music, shown as an image.
class StyleCard final : public UIItemBase {
public:
    Ref<Image> picture;
    Ref<Text> label;
    Ref<SceneObject> selected;
    FIELDS(picture, label, selected)

    void Select(bool isSelected);
};

/// An answer to the question of how much time the player has, shown as an image.
class AnswerCard final : public UIItemBase {
public:
    Ref<Image> picture;
    Ref<Text> label;
    FIELDS(picture, label)
};

/// Asks new players about their taste and gives them three songs.
class NewUserChooseWnd final : public WindowBase<NewUserChooseWnd, WindowKind::Cover> {
public:
    std::array<Ref<Panel>, 3> step;
    Ref<SceneObject> panel1, panel2, panel3, styles, answers, styleHint;
    Ref<Button> btnNext, btnAny, btnPlay;
    Ref<SongSleeve> heard;
    Ref<InfiniteScroll> songs;
    FIELDS(step, panel1, panel2, panel3, styles, answers, styleHint, btnNext, btnAny, btnPlay, heard, songs)

protected:
    void OnOpen() override;
    void OnClose() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void FillStyles();
    void FillAnswers();
    void ShowStep(size_t now);
    void ShowSonglist();
    void PlayPreview(size_t which);

    std::array<bool, 6> isChosen{}; ///< one flag for each style of music
    SongList giftSongs;
    size_t previewIndex = 0;
    Ref<Delay> previewTimer;
};
