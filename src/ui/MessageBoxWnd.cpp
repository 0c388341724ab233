#include "ui/MessageBoxWnd.h"

REGISTER(MessageBoxWnd)

void MessageBoxWnd::Show(const Living& asker, Question question) {
    if (auto last = Instance()) last->Close();
    auto window = MessageBoxWnd::Open();
    window->askerLife = asker.ownLife();
    auto* part = dynamic_cast<const Component*>(&asker);
    if (auto page = part ? part->object().Above<Window>() : nullptr; page && page->CanvasLayer > window->CanvasLayer) {
        window->CanvasLayer = page->CanvasLayer;
        window->object().SetParent(page->object().parent(), false);
    }
    window->Fill(std::move(question));
}

void MessageBoxWnd::OnValue(const std::string& text) { Fill({.content = text}); }

void MessageBoxWnd::OnOpen() {
    contentTop = content->rect().top;
    btnOk->onClick = [this] { Answer(&Question::onOk); };
    btnCancel->onClick = btnClose->onClick = [this] { Answer(&Question::onCancel); };
}

void MessageBoxWnd::Fill(Question question) {
    asked = std::move(question);
    title->text = asked.title;
    content->text = asked.content;
    btnOk->text = asked.ok;
    btnCancel->text = asked.cancel;

    const bool asks = !asked.ok.empty(), hasChoice = !asked.cancel.empty();
    btnOk->SetActive(asks);
    btnCancel->SetActive(hasChoice);
    if (!hasChoice) { // a single one takes the full width
        btnOk->rect().left = btnCancel->rect().left;
        btnOk->rect().width = Rect::unset;
    }
    if (!asks && !hasChoice) After(2, [this] { Close(); });

    const float missing = (asked.title.empty() ? 92 : 0.0f) + (asks || hasChoice ? 0 : 200.0f);
    content->rect().top = contentTop;
    if (asked.title.empty()) { // the text stands in its place, beside the cross
        content->rect().top -= 92;
        content->rect().right = title->rect().right;
    }
    box->rect().height = content->preferredHeight() + 458 - missing;
}

void MessageBoxWnd::Answer(Function<void()> Question::* answer) {
    auto call = std::move(asked.*answer);
    Close();
    if (call && askerLife.lasts()) call();
}

void MessageBoxWnd::OnReturnClick() { Answer(&Question::onCancel); }

void MessageBoxWnd::ShowSample() {
    Fill({.title = "@visual_effects_title",
          .content = "@visual_effects_on",
          .ok = "@MessageBox_Button_Confirm",
          .cancel = "@not_now"});
}
