/*
 * Declares the settings page, where most rows follow a stored setting and the rest show a value or
 * open something. The full-screen row is read again in each frame instead, as the state can change
 * without this window.
 */
#pragma once
#include "engine/render/Screen.h"
#include "settings/SettingRow.h"
#include "ui/PodiumBall.h"
#include "ui/WindowBase.h"

/// Shows all settings, and a button that opens the player's profile. Changes apply at once.
class SettingWnd final : public WindowBase<SettingWnd> {
public:
    Ref<SettingRow> music, sound, hitSound, vibrate, visualEffect, fullScreen, btnDelay, btnSensitivity, btnLanguage,
        btnTutorial, btnAboutUs;
    Ref<Button> btnProfile, btnRateUs, btnShare, btnPrivacy, btnTerms, btnConsent;
    Ref<PodiumBall> ball;
    Ref<Text> nameText, level, stars;
    Ref<SceneObject> links, snow;
    FIELDS(music, sound, hitSound, vibrate, visualEffect, fullScreen, btnDelay, btnSensitivity, btnLanguage,
           btnTutorial, btnAboutUs, btnProfile, btnRateUs, btnShare, btnPrivacy, btnTerms, btnConsent, ball, nameText,
           level, stars, links, snow)

protected:
    void OnOpen() override;
    void OnActive() override;
    void OnFrame() override { fullScreen->ShowToggle(Screen::IsFullScreen()); } // F11 may change it at any time
    void ShowSample() override;

private:
    void ConnectSettings();
    void ConnectButtons();
    // Can be called repeatedly, since it only sets texts and the ball. ShowValues adds followers
    // and is called once, from OnOpen.
    void Refresh();
    void ShowValues();
    void AskAboutEffects();
    void PlayTutorial();
};
