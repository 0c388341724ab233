#pragma once
#include "engine/ui/Button.h"
#include "music/Performance.h"
#include "ui/NumberText.h"
#include "ui/UIItemBase.h"

/// Counts down from three before the game continues.
///
///     countDownPanel->btnSkip->onClick = [this] { Continue(); }; // skips the rest
///     countDownPanel->Begin();
class CountDownPanel final : public UIItemBase {
public:
    static constexpr int seconds = Performance::countDownSeconds;

    Ref<NumberText> countDownText;
    Ref<Button> btnSkip;
    FIELDS(countDownText, btnSkip)

    Callback<int> onCount; ///< called with the seconds left, down to 0

    void Begin();
    void End() { SetActive(false); }
    bool isCounting() const { return object().isActive(); }

protected:
    void OnFrame() override;

private:
    Routine Count();

    Ref<Running> counting;
};
