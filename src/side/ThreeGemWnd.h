#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/NumberText.h"
#include "ui/WindowBase.h"

/// The result of the diamond rain. The player already has the diamonds, and can triple them with a video.
class ThreeGemWnd final : public WindowBase<ThreeGemWnd, WindowKind::Cover> {
public:
    Ref<NumberText> amount;
    Ref<Image> from;
    Ref<Button> btnTriple, btnDecline;
    FIELDS(amount, from, btnTriple, btnDecline)

    void OnValue(int caught);

protected:
    void OnOpen() override;
    void OnBack() override { Leave("show_coinslevl_Close"); }
    void ShowSample() override { OnValue(248); }

private:
    void Show(int count);
    void Triple();
    void Leave(std::string_view event);

    int diamonds = 0;
    bool isLeaving = false;
};
