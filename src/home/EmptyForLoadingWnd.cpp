/*
 * Opens a cover on the common layer, with its bar hidden until Progress gets 1 or more.
 */
#include "home/EmptyForLoadingWnd.h"

#include "engine/object/Register.h"

REGISTER(EmptyForLoadingWnd)
const auto Windows::EmptyForLoadingWnd = ::EmptyForLoadingWnd::Name();

void EmptyForLoadingWnd::OnOpen() {
    layer = UILayer::Common;
    Progress(0);
}

void EmptyForLoadingWnd::Progress(int value) {
    bar->SetActive(value >= 1);
    bar->Show(float(value));
}
