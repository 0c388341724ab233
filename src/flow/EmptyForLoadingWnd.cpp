/*
 * Opens the cover at zero percent, so its bar stays hidden until a caller reports at least 1.
 */
#include "flow/EmptyForLoadingWnd.h"

#include "engine/object/Register.h"

REGISTER(EmptyForLoadingWnd)
const auto Windows::EmptyForLoadingWnd = ::EmptyForLoadingWnd::Name();

void EmptyForLoadingWnd::OnOpen() {
    layer = UILayer::Common;
    ShowProgress(0);
}

void EmptyForLoadingWnd::ShowProgress(int percent) {
    bar->SetActive(percent >= 1);
    bar->Show(float(percent));
}
