#pragma once
#include "engine/ui/Button.h"
#include "music/Performance.h"
#include "ui/NumberText.h"
#include "ui/UIItemBase.h"

/// Three, two, one: stands over whatever goes on then, as long as it counts.
///
///     countDownPanel->CloseCountDown->onClick = [this] { GoOn(); };   // who is ready need not wait
///     countDownPanel->Begin();
class CountDownPanel final : public UIItemBase {
public:
    static constexpr int seconds = Performance::countDown;

    Ref<NumberText> countDownText;
    Ref<Button> CloseCountDown;
    FIELDS(countDownText, CloseCountDown)

    Callback<int> onCount; ///< seconds that are left, down to 0

    void Begin();
    void End() { SetActive(false); }
    bool counts() const { return object().active(); }

protected:
    void OnFrame() override;

private:
    Routine Count();

    Ref<Running> counting;
};
