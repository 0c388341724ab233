/*
 * Connects each row of the settings page to a stored setting or to the window it opens. OnOpen
 * does this once, and values that can be followed then update themselves. Refresh reads the others
 * again whenever the page becomes active or the language changes. Visual effects are the exception
 * among the switches: their row asks first, and the setting changes only after the player agrees.
 */
#include "settings/SettingWnd.h"

#include "content/Festival.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/Share.h"
#include "core/Counters.h"
#include "core/Settings.h"
#include "core/SoundNames.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/GameConstants.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "flow/GameFlowManager.h"
#include "home/UIMainMenu.h"
#include "level/LevelSettings.h"
#include "level_ui/SensitiveWnd.h"
#include "music/Sounds.h"
#include "services/Links.h"
#include "settings/AboutUsWnd.h"
#include "settings/AdjustDelayWnd.h"
#include "settings/LanguageWnd.h"
#include "settings/PlayerName.h"
#include "settings/ProfileWnd.h"
#include "settings/RateUsWnd.h"
#include "settings/SweepMusicAdjustmentPanel.h"
#include "ui/HintBoxWnd.h"
#include "ui/MessageBoxWnd.h"

REGISTER(SettingWnd)
const auto Windows::SettingWnd = ::SettingWnd::Name();

namespace {

// Stays silent if the ball in use isn't found or has no landing sounds.
void PlayLanding() {
    auto* ball = WeaponTable::Instance().Find(PlayerAccount::ballInUse);
    const auto sounds = ball ? ball->LandingSounds() : std::vector<std::string>();
    if (!sounds.empty()) Sounds::Play(sounds.front());
}

} // namespace

void SettingWnd::OnOpen() {
    sharedBars = HideResources | MainMenu;
    snow->SetActive(Festival::IsOn());
    ConnectSettings();
    ConnectButtons();
    ShowValues();
    Languages::Changed().Add(*this, [this] { Refresh(); });
}

void SettingWnd::ConnectSettings() {
    music->Connect(Settings::isMusicOn, Settings::musicVolume);
    // Connect assigns onPress, so this hint has to be added afterwards, and with += because =
    // would remove the switching. It runs once the setting has changed, so it appears when the
    // player turns the music off.
    music->onPress += [] {
        if (!Settings::isMusicOn) HintBoxWnd::Show("@music_off");
    };
    sound->Connect(Settings::isSoundOn, Settings::soundVolume, [] { Sounds::Play(SoundNames::click); });
    hitSound->Connect(Settings::areLandingSoundsOn, &PlayLanding);
    vibrate->Connect(Settings::vibrates, [] { Device::Vibrate(int(GameConstants::strongVibrationMs)); });
    vibrate->SetActive(Device::CanVibrate());
    // The setting says that there are few effects, but the row shows whether effects are on, so
    // the value is reversed: few = true shows the toggle as off.
    Settings::hasFewEffects.Follow(*this, [this](bool few) { visualEffect->ShowToggle(!few); });
    visualEffect->onPress = [this] { AskAboutEffects(); };
    fullScreen->onPress = &Screen::ToggleFullScreen;
}

void SettingWnd::ConnectButtons() {
    btnDelay->onPress = [] { AdjustDelayWnd::Open(); };
    btnSensitivity->onPress = [] { SensitiveWnd::Open(); };
    btnLanguage->onPress = [] { LanguageWnd::Open(); };
    btnAboutUs->onPress = [] { AboutUsWnd::Open(); };
    btnTutorial->onPress = [this] { PlayTutorial(); };
    btnProfile->onClick = [] { ProfileWnd::Open(); };
    btnRateUs->onClick = [] { RateUsWnd::Open(); };
    btnShare->onClick = [] { Share::Invite(); };
    // The same two conditions also apply in RateUsWnd::IsDue, so the button isn't offered without
    // a shop to link to.
    btnRateUs->SetActive(Switches::Now().ratingFeature && Links::Exists(Links::Shop));
    Links::Bind(*btnPrivacy, Links::Privacy);
    Links::Bind(*btnTerms, Links::Terms);
    Links::Bind(*btnConsent, Links::Consent);
    // Hides the whole group if none of the three buttons is active. This has to come after the
    // calls to Bind that set them up.
    links->SetActive(btnPrivacy->object().isActive() || btnTerms->object().isActive() ||
                     btnConsent->object().isActive());
}

/// Shows the current values on rows that open another window.
void SettingWnd::ShowValues() {
    // Two settings affect this one text, so the new value is ignored and the text is read afresh
    // after either change.
    const auto showSteering = [this](auto) { btnSensitivity->valueText->text = SensitiveWnd::CurrentText(); };
    LevelSettings::steeringSpeed.Follow(*this, showSteering);
    LevelSettings::isCustomSpeed.Follow(*this, showSteering);
    btnLanguage->valueText->text = "@language_name";
}

/// Updates the values that the player may have changed on another page.
void SettingWnd::OnActive() {
    UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->Highlight(UIMainMenu::Settings);
    Refresh();
}

void SettingWnd::Refresh() {
    // The delay is stored in milliseconds, but DelayText expects hundredths of a second: 120
    // becomes 12 and is shown as +0.12.
    btnDelay->valueText->text = SweepMusicAdjustmentPanel::DelayText(Settings::musicDelay / 10);
    btnAboutUs->valueText->text = Localize::Text("version", Device::Version());
    nameText->text = Text::Plain(PlayerName::Shown());
    level->text = Localize::Text("level", *PlayerAccount::level);
    stars->text = std::to_string(*PlayerAccount::stars);
    ball->ShowPlayersBall();
}

void SettingWnd::AskAboutEffects() {
    // Read once, so that the texts and the answer belong together: OK sets the opposite of the
    // value the question was about.
    const bool few = Settings::hasFewEffects;
    MessageBoxWnd::Show(*this, {.title = few ? "@visual_effects_title" : "@visual_effects",
                                .content = few ? "@visual_effects_on" : "@visual_effects_off",
                                .ok = few ? "@switch_on" : "@switch_off",
                                .cancel = "@not_now",
                                .onOk = [few] { Settings::hasFewEffects = !few; }});
}

/// Plays the tutorial again, just like the first time.
void SettingWnd::PlayTutorial() {
    // Does nothing if the game is already leaving for another scene.
    if (GameFlowManager::IsLeaving()) return;
    // Has to come before GoHome, because the home scene starts the tutorial.
    Tutorial::Repeat();
    Counters::prepareWindowsShown = 0;
    GameFlowManager::GoHome(); // the home scene then starts the tutorial
}

void SettingWnd::ShowSample() {
    // Shows the row even on devices that can't vibrate.
    vibrate->SetActive(true);
    nameText->text = "Wilhelmina Wagenmann";
    level->text = Localize::Text("level", 60);
    stars->text = "68";
    ball->Show("fox");
    if (SampleState() != "links") return;
    links->SetActive(true);
    // Shows all three buttons, whichever links exist.
    for (auto& button : {btnPrivacy, btnTerms, btnConsent}) button->SetActive(true);
}
