#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// The base of the two message boxes below.
class QuestionBox : public Window {
public:
    struct Question {
        std::string title{}, content{};
        std::string ok = "@MessageBox_Button_Confirm"; ///< without `ok` and `cancel`, the box fades by itself
        std::string icon{};                            ///< shown on the button for `ok`
        std::string cancel{};
        bool isRisky = false; ///< makes `cancel` the primary button, which Enter presses
        Function<void()> onOk{}, onCancel{};
    };
    /// Shows the question. Calls `onOk` or `onCancel` after the box has closed, but only if the asker still exists.
    /// Each box can only ask once.
    void Ask(const Living& asker, Question question);

    Ref<Panel> box;
    Ref<Text> title, content;
    Ref<Button> btnOk, btnCancel, btnClose;
    FIELDS(box, title, content, btnOk, btnCancel, btnClose)

protected:
    using Window::Window;
    void OnOpen() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void Fill(Question question);
    void Answer(Function<void()> Question::* answer);

    Question asked;
    Living::Life askerLife;
};

/// Tells the player something, or asks a question.
///
///     MessageBoxWnd::Show(*this, {.content = "@own_song_missing", .ok = "@own_song_remove", .cancel = "@not_now",
///                                 .onOk = [this] { Remove(); }});
///
/// There is only one box at a time. A new question replaces the old one, which is then never answered. The box appears
/// in front of the window that asks.
class MessageBoxWnd final : public WindowBase<MessageBoxWnd, WindowKind::Box, QuestionBox> {
public:
    FIELDS_OF(QuestionBox)

    static void Show(const Living& asker, Question question);
};

/// A smaller box, with a tick instead of a word on `btnOk`. Only the workshop opens it.
class MessageBoxWnd1 final : public WindowBase<MessageBoxWnd1, WindowKind::Box, QuestionBox> {
public:
    FIELDS_OF(QuestionBox)
};
