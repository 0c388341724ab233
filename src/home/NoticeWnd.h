#pragma once
#include "data/NoticeTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// Shows a notice from the table of notices, between its start and end times.
class NoticeWnd final : public WindowBase<NoticeWnd, WindowKind::Box> {
public:
    Ref<Image> picture;
    Ref<Text> content;
    Ref<Button> btnOk;
    FIELDS(picture, content, btnOk)

    static bool IsDue();

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Show(const TimedNoticeData& notice);
};
