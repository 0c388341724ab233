#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// What every box does that tells something, or asks for one of two answers.
class QuestionBox : public Window {
public:
    struct Question {
        std::string title{}, content{};
        std::string ok = "@MessageBox_Button_Confirm"; ///< without both buttons the box fades by itself
        std::string icon{};                            ///< beside the yes
        std::string cancel{};
        Function<void()> onOk{}, onCancel{};
    };
    /// The answer is told once the box is closed, and only if the asker is still there.
    void Ask(const Living& asker, Question question);

    Ref<Panel> box;
    Ref<Text> title, content;
    Ref<Button> btnOk, btnCancel, btnClose;
    FIELDS(box, title, content, btnOk, btnCancel, btnClose)

protected:
    using Window::Window;
    void OnOpen() override;
    void OnReturnClick() override;
    void ShowSample() override;

private:
    void Fill(Question question);
    void Answer(Function<void()> Question::* answer);

    Question asked;
    float contentTop = 0; ///< below a title
    Ref<Delay> goes;      ///< by itself
    Living::Life askerLife;
};

/// Tells something, or asks for one of two answers.
///
///     MessageBoxWnd::Show(*this, {.title = "@effects", .content = "@effects_info", .ok = "@switch_on",
///                                 .cancel = "@not_now", .onOk = [this] { SwitchOn(); }});
///
/// There is one at a time: a new question takes the place of the old one, whose answers are forgotten. It lies over
/// whoever asks, however high that stands.
class MessageBoxWnd final : public WindowBase<MessageBoxWnd, WindowKind::Box, QuestionBox> {
public:
    FIELDS_OF(QuestionBox)

    static void Show(const Living& asker, Question question);
};

/// A smaller one, whose yes is a sign instead of a word.
class MessageBoxWnd1 final : public WindowBase<MessageBoxWnd1, WindowKind::Box, QuestionBox> {
public:
    FIELDS_OF(QuestionBox)
};
