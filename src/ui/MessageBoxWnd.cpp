/*
 * Turns a Question into a dialog and passes the player's answer back. Ask remembers the asker's
 * life, raises the box to the asker's layer if that is higher, and hands over to Fill, which sets
 * texts, buttons and height. The buttons and the back action all end in Answer, which closes the
 * box and then runs the chosen callback.
 */
#include "ui/MessageBoxWnd.h"

#include "engine/object/Register.h"

REGISTER(MessageBoxWnd)
REGISTER(MessageBoxWnd1)

void MessageBoxWnd::Show(const Living& asker, Question question) {
    if (auto last = Instance()) last->Close();
    MessageBoxWnd::Open()->Ask(asker, std::move(question));
}

void QuestionBox::Ask(const Living& asker, Question question) {
    askerLife = asker.ownLife();
    auto* part = dynamic_cast<const Component*>(&asker);
    // Layer and parent stay as they are if the asker is no Component, has no Window above it, or
    // sits on a layer that isn't higher.
    if (auto page = part ? part->object().Above<Window>() : nullptr; page && page->layer > layer) {
        layer = page->layer;
        object().SetParent(page->object().parent(), false);
    }
    Fill(std::move(question));
}

void QuestionBox::OnOpen() {
    btnOk->onClick = [this] { Answer(&Question::onOk); };
    btnCancel->onClick = btnClose->onClick = [this] { Answer(&Question::onCancel); };
}

void QuestionBox::Fill(Question question) {
    asked = std::move(question);
    title->text = asked.title;
    content->text = asked.content;
    if (btnOk->icon.empty()) btnOk->text = asked.ok; // MessageBoxWnd1 has a tick instead
    if (!asked.icon.empty()) btnOk->icon = asked.icon;
    btnCancel->text = asked.cancel;

    // Only looks and sizes change places, the click handlers stay. A second risky Fill would swap
    // them back, which is one reason why a box asks only once.
    if (asked.isRisky) {
        std::swap(btnOk->kind, btnCancel->kind);
        std::swap(btnOk->rect().width, btnCancel->rect().width);
        std::swap(btnOk->rect().height, btnCancel->rect().height);
    }

    const bool asks = !asked.ok.empty(), hasChoice = !asked.cancel.empty();
    btnOk->SetActive(asks);
    btnCancel->SetActive(hasChoice);
    closesOnOutsideTouch = !hasChoice;
    if (!hasChoice) { // a single button takes the full width
        btnOk->rect().left = btnCancel->rect().left;
        btnOk->rect().width = Rect::unset;
    }

    constexpr float titleHeight = 92, buttonsHeight = 200;
    // The fixed part of the height is 458 with title and buttons, 366 without a title, and 166
    // without title and buttons. The text's own height is added at the end.
    float heightWithoutText = 458;
    if (asked.title.empty()) { // the text moves up, next to the cross
        content->rect().top -= titleHeight;
        content->rect().right = title->rect().right;
        heightWithoutText -= titleHeight;
    }
    if (!asks && !hasChoice) {
        heightWithoutText -= buttonsHeight;
        After(1.5f, [this] { FadeClose(); });
    }
    box->rect().height = heightWithoutText + content->preferredHeight();
}

void QuestionBox::Answer(Function<void()> Question::* answer) {
    auto call = std::move(asked.*answer);
    // Closing comes before the call, so a callback that shows the next question doesn't find this
    // box still open.
    Close();
    if (call && askerLife.isAlive()) call();
}

void QuestionBox::OnBack() { Answer(&Question::onCancel); }

void QuestionBox::ShowSample() {
    Fill({.title = "@visual_effects_title",
          .content = "@visual_effects_on",
          .ok = "@MessageBox_Button_Confirm",
          .cancel = "@not_now"});
}
