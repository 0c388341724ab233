#include "ui/HintBoxWnd.h"
#include "ui/MessageBoxWnd.h"

/// Every piece of the interface, each working: `./play --window Gallery`.
class Gallery final : public WindowBase<Gallery> {
public:
    Ref<Button> btnQuestion;
    FIELDS(btnQuestion)

protected:
    void OnOpen() override {
        for (auto& button : object().AllBelow<Button>(true))
            button->onClick = [word = button->text] { HintBoxWnd::Show(word.empty() ? "An icon" : word); };
        btnQuestion->onClick = [this] {
            MessageBoxWnd::Show(*this,
                                {.title = "Play", .content = "A question over the gallery.", .cancel = "@not_now"});
        };
    }
};
REGISTER(Gallery)
