#include "side/DiamondRainWnd.h"

#include "core/GameState.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "engine/base/Format.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "flow/Arrivals.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "side/DiamondRain.h"
#include "side/SideRoads.h"
#include "side/ThreeGemWnd.h"
#include "ui/Keyboard.h"

REGISTER(BonusPanel)
REGISTER(DiamondRainWnd)

namespace {

constexpr float drizzlePace = 0.12f;  ///< speed of the diamonds before and after the rain; 1 is normal
constexpr int diamondsPerColour = 15; ///< number of diamonds after which the colours change

/// Returns the pitch for a diamond, in semitones. The notes climb a pentatonic scale again and again, and get higher
/// over time.
float SemitonesFor(int caught) {
    constexpr int scale[] = {0, 2, 4, 7, 9}, maxRise = 10; // people can hardly hear higher notes
    const int step = (caught - 1) % 4 + std::min((caught - 1) / 5, maxRise);
    return float(scale[step % 5] + 12 * (step / 5) - 12);
}

} // namespace

void BonusPanel::ShowTime(float secondsLeft) {
    time->value = secondsLeft / DiamondRainWnd::rainSeconds;
    secondsText->text = Format("{0:0.0}", secondsLeft);
}

void BonusPanel::ShowCount(int count) {
    bonusCount->value = count;
    if (count > 0) bonusMark->Play();
}

void DiamondRainWnd::OnOpen() {
    EventLog::Add("coinslevel");
    Sounds::Load({"coin", SoundNames::count, SoundNames::star});
    DiamondRain::Begin();
    panel->ShowTime(rainSeconds);
    panel->ShowCount(0);
    panel->btnHome->onClick = [this] {
        if (std::exchange(state, Over) == Over) return; // the window with the result is about to open
        Messages::UpdateResource();
        SideRoads::GoBack();
    };
    sky->onPress = [this](const Pointer& finger) { OnTouch(finger.position); };
    countDownPanel->btnSkip->SetActive(false); // an early tap mustn't skip the countdown
    countDownPanel->onCount = [this](int left) { OnCount(left); };
    After(0.7f, [this] { // waits until the loading screen has gone
        if (state == Starting) Begin();
        isInFront.Follow(*this, [this](bool isHere) { OnPause(!isHere); });
    });
}

void DiamondRainWnd::Begin() {
    state = Starting;
    world->pace = drizzlePace;
    countDownPanel->Begin();
}

void DiamondRainWnd::OnCount(int left) {
    Sounds::Play(left > 0 ? SoundNames::count : SoundNames::star);
    if (left > 0) return;
    world->pace = 1;
    state = Raining;
}

/// Stops the rain until the player touches the screen.
void DiamondRainWnd::Wait() {
    if (state != Raining && state != Starting) return;
    state = Waiting;
    world->pace = 0;
    countDownPanel->End();
    hintText->about = InputHint::Continuing;
    hint->SetActive(true);
}

void DiamondRainWnd::OnPause(bool isAway) {
    if (isAway) Wait();
}

void DiamondRainWnd::OnBack() { state == Waiting ? panel->btnHome->Click() : Wait(); }

void DiamondRainWnd::OnFrame() {
    hidesRing = state != Waiting; // players who catch diamonds with the keys would press the home button
    if (state != Raining) return;
    secondsLeft = std::max(0.0f, secondsLeft - Time::delta);
    panel->ShowTime(secondsLeft);
    if (secondsLeft == 0) Run(End());
}

void DiamondRainWnd::OnTouch(vec2 place) {
    if (state == Raining) Catch(place);
    if (state != Waiting) return;
    hint->SetActive(false);
    Begin();
}

void DiamondRainWnd::Catch(vec2 place) {
    const int before = DiamondRain::caught;
    DiamondRain::Catch();
    const int count = DiamondRain::caught;
    Sounds::Play("coin", 1, SemitonesFor(count));
    hint->SetActive(false);
    panel->ShowCount(count);
    world->Catch(Canvas::ToPixels(place), Canvas::ToPixels(panel->bonusMark->rect().inCanvas().middle()));
    if (count / diamondsPerColour != before / diamondsPerColour) world->ChangeColours();
}

/// Shows what the player has caught. Many players go on tapping for a few seconds, so the new window ignores taps until
/// they stop.
Routine DiamondRainWnd::End() {
    constexpr double pauseSeconds = 0.5;
    state = Over;
    world->pace = drizzlePace;
    co_await Seconds(0.5f);
    if (DiamondRain::caught == 0) {
        SideRoads::GoBack();
        co_return;
    }
    Arrivals::Open(ThreeGemWnd::Name(), *DiamondRain::caught);
    for (double lastTap = Time::game; Time::game - lastTap < pauseSeconds;) {
        co_await NextFrame();
        if (Input::Fingers().empty() && !Keyboard::IsConfirmPressed()) continue;
        lastTap = Time::game;
        Arrivals::WaitUntilNoticed();
    }
}

void DiamondRainWnd::ShowSample() {
    state = Over;
    hint->SetActive(false);
    panel->ShowTime(5.4f);
    panel->ShowCount(23);
}
