#include "home/EmptyForLoadingWnd.h"

#include "engine/base/Numbers.h"

REGISTER(EmptyForLoadingWnd)

void EmptyForLoadingWnd::OnOpen() {
    CanvasLayer = UILayer::Common;
    CanBeActiveWindow = false;
    Progress(0);
}

void EmptyForLoadingWnd::Progress(int value) {
    progressText->SetActive(value >= 1);
    progressText->text = Numbers::Text(value);
}
