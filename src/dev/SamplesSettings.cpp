#include "content/Localize.h"
#include "content/SpriteManager.h"
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "home/UIMainMenu.h"
#include "ui/BestResult.h"
#include "ui/PodiumBall.h"
#include "ui/Stars.h"
#include "ui/WindowBase.h"

#include <fmt/format.h>

#include <algorithm>

// Stand in for settings and profile, until these are written.

namespace {

void Mark(UIMainMenu::Page page) { UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->Mark(page); }

/// A line of a settings page.
class SettingRow final : public UIItemBase {
public:
    Ref<Toggle> toggle;
    Ref<Text> valueText;
    Ref<Slider> volume;
    FIELDS(toggle, valueText, volume)

    void Set(bool on, float loud = 0) {
        toggle->on = on;
        volume->value = loud;
    }
};
SAMPLE(SettingRow)

class SettingWnd final : public WindowBase<SettingWnd> {
public:
    Ref<SettingRow> music, sound, hitSound, vibrate, visualEffect, btnAdjustment, btnSensitive, btnLanguage,
        btnTutorial, btnAboutUs;
    Ref<Button> btnProfile, btnRateUs, btnShare;
    Ref<PodiumBall> ball;
    Ref<Text> nameText, level, stars;
    Ref<SceneObject> links;
    FIELDS(music, sound, hitSound, vibrate, visualEffect, btnAdjustment, btnSensitive, btnLanguage, btnTutorial,
           btnAboutUs, btnProfile, btnRateUs, btnShare, ball, nameText, level, stars, links)

protected:
    void OnOpen() override {
        WinStyle = HideResources | MainMenu;
        Mark(UIMainMenu::Settings);
    }
    void ShowSample() override {
        music->Set(true, 0.8f);
        sound->Set(true, 0.62f);
        hitSound->Set(true);
        vibrate->Set(true);
        btnAdjustment->valueText->text = "+0.12 s";
        btnSensitive->valueText->text = "@steering_medium";
        btnLanguage->valueText->text = "@language_name";
        btnAboutUs->valueText->text = "1.0.0";
        ball->Show("fox");
        nameText->text = "Mara";
        level->text = Localize::Name("level", 24);
        stars->text = "68";
        links->SetActive(SampleState() == "links");
    }
};
SAMPLE(SettingWnd)

class UILanguageItem final : public UIItemBase {
public:
    Ref<Text> hello, shownName;
    FIELDS(hello, shownName)
};
SAMPLE(UILanguageItem)

class LanguageWnd final : public WindowBase<LanguageWnd> {
public:
    Ref<SceneObject> list;
    Ref<Button> btnClose;
    FIELDS(list, btnClose)

protected:
    void ShowSample() override {
        constexpr const char* all[][2] = {
            {"Hello", "English"},  {"Hola", "Español"},          {"Salut", "Français"},      {"Olá", "Português"},
            {"Привет", "Русский"}, {"Halo", "Bahasa Indonesia"}, {"Xin chào", "Tiếng Việt"}, {"สวัสดี", "ภาษาไทย"},
            {"你好", "简体中文"},  {"哈囉", "繁體中文"},         {"こんにちは", "日本語"},   {"안녕", "한국어"},
            {"أهلًا", "العربية"}};
        for (auto& [hello, name] : all) {
            const bool chosen = name == Localize::Name("language_name");
            auto item = Create<UILanguageItem>(list);
            item->hello->text = hello;
            item->shownName->text = name;
            item->shownName->colour = Style::Colour(chosen ? "white" : "mist");
            item->object().Get<Toggle>()->on = chosen;
        }
    }
};
SAMPLE(LanguageWnd)

class AboutUsWnd final : public WindowBase<AboutUsWnd> {
public:
    Ref<Text> artists, versionText;
    Ref<SceneObject> links;
    Ref<Button> btnClose, btnPrivacy, btnTerms;
    FIELDS(artists, versionText, links, btnClose, btnPrivacy, btnTerms)

protected:
    void ShowSample() override {
        artists->text = "Pale Oars, Ilo Senn, Mara Vell, Low Quay Choir, June Ferrant, Oslo Tamarin, "
                        "Kestrel and Dune, Noor Abelin";
        versionText->text = "1.0.0";
    }
};
SAMPLE(AboutUsWnd)

class MusicSettingWnd final : public WindowBase<MusicSettingWnd> {
public:
    Ref<Image> cover;
    Ref<Text> songName, author;
    Ref<SettingRow> music, sound, hitSound;
    FIELDS(cover, songName, author, music, sound, hitSound)

protected:
    void OnOpen() override {
        WinStyle = ShowResources | MainMenu;
        Mark(UIMainMenu::Settings);
    }
    void ShowSample() override {
        cover->sprite = SpriteManager::GetCover("moons");
        songName->text = "Half Past Lilac";
        author->text = "Mara Vell";
        music->Set(true, 0.8f);
        sound->Set(true, 0.62f);
        hitSound->Set(true);
    }
};
SAMPLE(MusicSettingWnd)

class RateUsWnd final : public WindowBase<RateUsWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<UIStarFive> stars;
    Ref<Text> title, hint;
    Ref<Button> btnOk, btnNo;
    Ref<SceneObject> cheer;
    FIELDS(ball, stars, title, hint, btnOk, btnNo, cheer)

protected:
    void ShowSample() override {
        const bool chosen = SampleState() == "chosen", thanks = SampleState() == "thanks";
        ball->Show("pearl");
        stars->SetNum(chosen ? 4 : thanks ? 5 : 0);
        btnOk->SetActive(chosen);
        hint->SetActive(!chosen);
        cheer->SetActive(thanks);
        if (!thanks) return;
        title->text = "@rate_thanks";
        hint->text = "@rate_thanks_info";
        ball->ball->hops = true;
    }
};
SAMPLE(RateUsWnd)

/// So many of so many, with a ring that closes.
class ProfileCount final : public UIItemBase {
public:
    Ref<Image> sign;
    Ref<Text> valueText, mostText;
    Ref<Progress> fill;
    FIELDS(sign, valueText, mostText, fill)

    void Show(int value, int most) {
        valueText->text = std::to_string(value);
        mostText->text = fmt::format("/{}", most);
        fill->value = most > 0 ? float(value) / float(most) : 0;
        if (value == 0) sign->colour = Style::Colour("haze");
        if (value >= most) mostText->colour = Style::Colour("mint");
    }
};
SAMPLE(ProfileCount)

class ProfileWnd final : public WindowBase<ProfileWnd> {
public:
    Ref<Text> nameText, caption;
    Ref<TextField> nameField;
    Ref<SceneObject> nameLine, normal, festival;
    std::array<Ref<PodiumBall>, 5> ball;
    Ref<ProfileCount> stars, crowns, cups, medals, songs, balls;
    std::array<Ref<BestResult>, 5> best;
    Ref<Button> btnClose, btnShare, btnName;
    FIELDS(nameText, caption, nameField, nameLine, normal, festival, ball, stars, crowns, cups, medals, songs, balls,
           best, btnClose, btnShare, btnName)

protected:
    void ShowSample() override {
        const auto& state = SampleState();
        const bool isNew = state == "new";
        const std::array<const char*, 5> own{"fox", "prism", "whale", "lantern", "cat"};
        for (size_t i = 0; i < ball.size(); ++i) ball[i]->Show(!isNew ? own[i] : i == 0 ? "pearl" : "");
        nameText->text = isNew ? "Player 482053" : "Mara";
        caption->text = isNew ? Localize::Name("on_the_road_since", 2, "31 December")
                              : Localize::Name("on_the_road_since", 24, "3 November");
        stars->Show(isNew ? 3 : 68, 72);
        crowns->Show(isNew ? 0 : 31, 72);
        cups->Show(isNew ? 0 : 18, 72);
        medals->Show(isNew ? 0 : 11, 24);
        songs->Show(isNew ? 3 : 24, 24);
        balls->Show(isNew ? 1 : 19, 24);
        normal->SetActive(state != "festival");
        festival->SetActive(state == "festival");
        nameLine->SetActive(state != "name");
        btnName->SetActive(state != "name");
        nameField->SetActive(state == "name");
        if (state == "name") {
            nameField->text = "Mara";
            nameField->Focus();
        }
        const struct {
            int song;
            const char* day;
            int score;
            const char* how;
        } runs[] = {{1012, "28 December", 128460, "crown"},
                    {1010, "19 December", 114020, "endless"},
                    {1011, "2 January", 97310, "medal"},
                    {1008, "30 November", 88150, ""},
                    {1005, "11 December", 84900, "medal"}};
        for (int i = 0; i < 5; ++i) {
            auto& row = *best[size_t(i)];
            const auto& run = runs[i];
            if (isNew && i > 0)
                row.ShowEmpty(i + 1);
            else if (isNew)
                row.Show(1, *SongTable::Instance().GetItem(1001), "31 December", 8420);
            else
                row.Show(i + 1, *SongTable::Instance().GetItem(run.song), run.day, run.score, run.how);
        }
    }
};
SAMPLE(ProfileWnd)

class NotNetPopWnd final : public WindowBase<NotNetPopWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<Button> btnOk, btnClose;
    FIELDS(ball, btnOk, btnClose)

protected:
    void OnOpen() override { CanvasLayer = UILayer::Guide; }
    void ShowSample() override { ball->Show("pearl"); }
};
SAMPLE(NotNetPopWnd)

class UpdatePopupWnd final : public WindowBase<UpdatePopupWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<Text> oldVersion, newVersion;
    Ref<Button> btnLater, btnUpdate;
    FIELDS(ball, oldVersion, newVersion, btnLater, btnUpdate)

protected:
    void OnOpen() override { CanvasLayer = UILayer::Guide; }
    void ShowSample() override {
        ball->Show("pearl");
        oldVersion->text = "1.0.0";
        newVersion->text = "1.1.0";
    }
};
SAMPLE(UpdatePopupWnd)

class TipsWnd final : public WindowBase<TipsWnd, WindowKind::Hint> {
public:
    Ref<Text> text;
    FIELDS(text)

protected:
    void OnOpen() override { CanvasLayer = UILayer::Guide; }
    void ShowSample() override {
        text->text = "@tip_first_fall";
        text->rect().width = std::min(text->preferredWidth(), 640.0f);
    }
};
SAMPLE(TipsWnd)

/// The best run of a song, below its result.
class RankPlane final : public UIItemBase {
public:
    Ref<SceneObject> RankInfo, NoConnection;
    Ref<Button> RankInfoGoBtn, NoConnectionGoBtn;
    Ref<Text> UserScore, UserName, date;
    FIELDS(RankInfo, NoConnection, RankInfoGoBtn, NoConnectionGoBtn, UserScore, UserName, date)
};
SAMPLE(RankPlane)

} // namespace
