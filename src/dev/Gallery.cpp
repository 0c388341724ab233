/*
 * Puts the interface's widgets on one page so that they can be tried by hand. OnOpen gives each of
 * them sample data or a reaction, mostly a short hint that names what happened. The list of rows
 * starts with two groups and grows by another whenever it is pulled, and a tap on a row removes it
 * again.
 */
#include "engine/object/Register.h"
#include "engine/ui/BlurredScreen.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/Touch.h"
#include "ui/HintBoxWnd.h"
#include "ui/InfiniteScroll.h"
#include "ui/MessageBoxWnd.h"
#include "ui/Stars.h"
#include "ui/ThemeImage.h"
#include "ui/UITabMenus.h"
#include "ui/UITimeView.h"
#include "world/BallLook.h"

#include <fmt/format.h>

/// A row that disappears from its list when tapped.
class GalleryRow final : public UIItemBase {
public:
    Ref<Text> label, valueText;
    FIELDS(label, valueText)
};
REGISTER(GalleryRow)

/// Shows all widgets: `./play --window Gallery`.
class Gallery final : public WindowBase<Gallery> {
public:
    Ref<Button> btnQuestion;
    Ref<InfiniteScroll> rows;
    Ref<UITimeView> timeLeft;
    Ref<UITabMenus> themes;
    Ref<UIStarFive> rating;
    Ref<BallModel> turningBall;
    Ref<PressButtonHandler> pressed;
    Ref<Button> btnBlur;
    FIELDS(btnQuestion, rows, timeLeft, themes, rating, turningBall, pressed, btnBlur)

protected:
    void OnOpen() override {
        btnBlur->onClick = [this] { ShowBlurred(); };
        pressed->onClick = [] { HintBoxWnd::Show("One tap"); };
        pressed->onDoubleClick = [] { HintBoxWnd::Show("Two taps"); };
        pressed->onPress = [] { HintBoxWnd::Show("Held"); };
        // Gives a hint to buttons that have no action yet. `btnBlur` was connected above and keeps
        // its own, while `btnQuestion` is connected below and replaces the hint.
        for (auto& button : object().AllBelow<Button>(true))
            if (!button->onClick)
                button->onClick = [word = button->text] { HintBoxWnd::Show(word.empty() ? "An icon" : word); };
        btnQuestion->onClick = [this] {
            MessageBoxWnd::Show(
                *this, {.title = "Play", .content = "A question in front of the gallery.", .cancel = "@not_now"});
        };
        rating->onRated = [](int stars) { HintBoxWnd::Show(fmt::format("{} of 5", stars)); };
        // 53 hours and 30 minutes are 2 days, 5 hours and 30 minutes, so the view has days as well
        // as hours to show.
        timeLeft->deadline = Calendar::Now() + std::chrono::hours(53) + std::chrono::minutes(30);
        themes->onToggleChange = [](int page) { ThemeImage::shownGroup = page; };
        turningBall->object().parent()->GetOrAdd<Touch>().onClick = [this](const Pointer&) {
            turningBall->ball = turningBall->ball == "fox" ? "ringed" : "fox";
        };
        AddGroup();
        AddGroup();
        // AddGroup is used for both ends. After a pull at the top, ToFront is given the size of
        // one group, so the number must match what AddGroup adds.
        rows->OnPull = [this](InfiniteScroll::ScrollDirection end) {
            AddGroup();
            if (end == InfiniteScroll::Top) rows->ToFront(rowsPerGroup);
        };
    }

private:
    /// Shows a blurred screen until it is tapped.
    void ShowBlurred() {
        auto screen = SceneObject::New("blurred", object().parent());
        screen->Add<BlurredScreen>().rect().room = Rect::Screen;
        // `screen` is captured by value because the local variable is gone by the time of the tap.
        screen->Add<Touch>().onClick = [screen](const Pointer&) { screen->Destroy(); };
    }

    void AddGroup() {
        ++groupCount;
        rows->BeginGroup("card");
        // The name is formatted now and stored in the callback, so a row keeps its group's number
        // even after `groupCount` has grown. The second row of the third group reads "Row 2 of
        // group 3".
        for (int i = 1; i <= rowsPerGroup; ++i)
            rows->Add<GalleryRow>([this, name = fmt::format("Row {} of group {}", i, groupCount)](GalleryRow& row) {
                row.label->text = name;
                row.valueText->text = "Remove";
                row.object().Get<Touch>()->onClick = [this, &row](const Pointer&) { rows->Remove(row.object()); };
            });
        rows->EndGroup();
    }

    static constexpr int rowsPerGroup = 3;
    int groupCount = 0;
};
REGISTER(Gallery)
