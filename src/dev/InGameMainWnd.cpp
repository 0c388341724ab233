#include "engine/base/Log.h"
#include "engine/object/Register.h"
#include "engine/ui/Button.h"
#include "ui/MessageBoxWnd.h"

/// A test page: three buttons write to the log, and one of them also asks a question. Only the workshop opens it.
class InGameMainWnd final : public WindowBase<InGameMainWnd> {
public:
    Ref<Button> btnConfirm, btnLogA, btnLogB;
    FIELDS(btnConfirm, btnLogA, btnLogB)

protected:
    void OnOpen() override {
        sharedBars = ShowResources | MainMenu;
        btnConfirm->onClick = [this] {
            Log::Info("InGameMainWnd asks");
            MessageBoxWnd::Show(*this, {.content = "Shall Pearl roll down Harbour Street?", .cancel = "@not_now"});
        };
        btnLogA->onClick = [] { Log::Info("InGameMainWnd: the first line"); };
        btnLogB->onClick = [] { Log::Info("InGameMainWnd: the second line"); };
    }
};
REGISTER(InGameMainWnd)
