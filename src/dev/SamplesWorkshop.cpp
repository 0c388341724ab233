/*
 * Fills the developer's windows with sample rows, values and switches. CheatWnd2 does most of the
 * work: OnOpen connects the tabs to six pages, then ShowSample fills the pages and picks a tab
 * from SampleState. Two smaller windows list song tables and the choices made at a start. Rows are
 * small items without logic of their own, which the windows create and write into directly. Songs
 * and balls come from the real tables, while the rest is written out here. The commands, values
 * and switches are shown but not carried out or applied.
 */
#include "content/Localize.h"
#include "content/SpriteManager.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/object/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "ui/UITabMenus.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

// Stand in for the developer's workshop, until it is written.

namespace {

class CheatTile final : public UIItemBase {
public:
    // Serves two windows: CheatWnd2 creates a tile for each window name, and StartPanel has three
    // of them as scene buttons.
    Ref<Text> label;
    FIELDS(label)
};
SAMPLE(CheatTile)

class CheatWord final : public UIItemBase {
public:
    Ref<Text> word, info;
    FIELDS(word, info)
};
SAMPLE(CheatWord)

class CheatValue final : public UIItemBase {
public:
    // FillValues writes nothing but the text of this field, so a caption has to come from the
    // layout.
    Ref<TextField> field;
    FIELDS(field)
};
SAMPLE(CheatValue)

class CheatSwitch final : public UIItemBase {
public:
    Ref<Text> label;
    Ref<Toggle> toggle;
    FIELDS(label, toggle)
};
SAMPLE(CheatSwitch)

class songInfo final : public UIItemBase {
public:
    Ref<Image> cover;
    Ref<Text> nameText, starText, crownText;
    Ref<Button> btnUnlock;
    FIELDS(cover, nameText, starText, crownText, btnUnlock)
};
SAMPLE(songInfo)

class equipInfo final : public UIItemBase {
public:
    Ref<BallModel> ball;
    Ref<Text> nameText, progressText;
    Ref<Button> btnTime;
    FIELDS(ball, nameText, progressText, btnTime)
};
SAMPLE(equipInfo)

class CheatWnd2 final : public WindowBase<CheatWnd2> {
public:
    Ref<TextField> command;
    Ref<Text> answer;
    Ref<UITabMenus> tabs;
    // The position is the tab number, and it has to agree with the list of page names in
    // ShowSample.
    std::array<Ref<SceneObject>, 6> page;
    Ref<SceneObject> windows, songs, weapons, switches, words;
    // Unlike the rows for songs, balls, switches and commands, these are not created while
    // filling; FillValues expects them to be there already.
    Ref<CheatValue> Gem, ResCoin, NewStar, Level, SnowNum, GamePlayNum, PlayerSpeed, BlockAngle, MergeTime, DoubleHz,
        PlayBoltTime, HitPointScale, MinBoltTime, MaxBoltTime, SelectedWeaponId2, shakeTime, shakeAmount, shakeDecay;
    FIELDS(command, answer, tabs, page, windows, songs, weapons, switches, words, Gem, ResCoin, NewStar, Level, SnowNum,
           GamePlayNum, PlayerSpeed, BlockAngle, MergeTime, DoubleHz, PlayBoltTime, HitPointScale, MinBoltTime,
           MaxBoltTime, SelectedWeaponId2, shakeTime, shakeAmount, shakeDecay)

protected:
    void OnOpen() override {
        CanvasLayer = UILayer::Guide;
        // Switches all six pages on each change, so exactly one is left visible for a chosen
        // number from 0 to 5. The lambda holds this window, so the tabs must not call it after the
        // window is gone.
        tabs->onToggleChange = [this](int chosen) {
            for (int i = 0; i < 6; ++i) page[size_t(i)]->SetActive(i == chosen);
        };
    }
    void ShowSample() override {
        const auto& state = SampleState();
        // The filter is spelt with a capital although the command reads "prof", because
        // FillWindows compares letters exactly and the lower-case word would match no name.
        FillWindows(state == "typed" ? "Prof" : "");
        FillValues();
        FillSongsAndBalls();
        FillSwitches();
        FillWords();
        command->text = state == "typed" ? "prof" : "";
        // The 63 is typed by hand and equals the number of names in FillWindows, so a change to
        // that list has to be repeated here.
        answer->text = state == "typed" ? "Enter opens ProfileWnd" : "63 windows · Enter opens the first one that fits";
        const char* pages[] = {"", "values", "songs", "balls", "switches", "commands"};
        // The place in the list is the tab number: "balls" stands at 3 and opens tab 3. A state
        // that is no page name, such as "typed", leaves the tab as it is. The comparison is by
        // content, since state is not a plain pointer.
        if (auto found = std::ranges::find(pages, state); found != std::end(pages)) tabs->ChangeTab(int(found - pages));
    }

private:
    // Creates a tile for each name that contains the filter anywhere, not just at its start.
    // "Prof" leaves Profile alone, and a filter without characters is found in every name, so all
    // are listed. Tiles from an earlier call are not removed.
    void FillWindows(std::string_view filter) {
        for (std::string_view name : {"AboutUs",
                                      "Activity",
                                      "ADFreeRewardPanel",
                                      "AdjustDelay",
                                      "AdWaiting",
                                      "Back",
                                      "BannerBg",
                                      "BlockPop",
                                      "CardReward",
                                      "ChristmasDesc",
                                      "ChristmasPopUp",
                                      "ChristmasRank",
                                      "ConfirmShowAd",
                                      "DailyTask",
                                      "DiscoverBall",
                                      "DIYSearch",
                                      "EmptyForLoading",
                                      "GemNotEnough",
                                      "GetProps",
                                      "GoldFillPop",
                                      "GuideNew",
                                      "Guide",
                                      "HalloweenPop",
                                      "HardSongDesc",
                                      "HardSongTip",
                                      "HintBox",
                                      "InGameMain",
                                      "InGameTutorial",
                                      "InGame",
                                      "InterstitialWaiting",
                                      "Language",
                                      "LevelUp",
                                      "Loading",
                                      "MainUI",
                                      "MessageBox",
                                      "MessageBox1",
                                      "MoreHotSongs",
                                      "MusicSetting",
                                      "NewUserChoose",
                                      "NotNetPop",
                                      "OriginalReward",
                                      "Pause",
                                      "Prepare",
                                      "Profile",
                                      "RateUs",
                                      "ReceivedTip",
                                      "ReviveNew",
                                      "Revive",
                                      "Search",
                                      "Sensitive",
                                      "Setting",
                                      "Settlement",
                                      "SettlementNew",
                                      "ShopDetainment",
                                      "Shop",
                                      "SketchRate",
                                      "SongDataTableChange",
                                      "ThreeGem",
                                      "Tips",
                                      "TryWeaponTips",
                                      "UpdatePopup",
                                      "WeaponPop",
                                      "XmasGift"})
            if (name.find(filter) != name.npos) Create<CheatTile>(windows)->label->text = name;
    }
    void FillValues() {
        // The pairs hold references to the fields, so writing through them changes the window's
        // own parts. The values are text because some fields take two numbers, as in "0.2, 0.1". A
        // new CheatValue member needs a line here too, or it keeps the layout's text.
        const std::pair<Ref<CheatValue>, const char*> values[] = {{Gem, "12480"},
                                                                  {ResCoin, "7"},
                                                                  {NewStar, "68"},
                                                                  {Level, "24"},
                                                                  {SnowNum, "0"},
                                                                  {GamePlayNum, "412"},
                                                                  {PlayerSpeed, "35"},
                                                                  {BlockAngle, "0"},
                                                                  {MergeTime, "1"},
                                                                  {DoubleHz, "0.25"},
                                                                  {PlayBoltTime, "2"},
                                                                  {HitPointScale, "1"},
                                                                  {MinBoltTime, "0.5"},
                                                                  {MaxBoltTime, "3"},
                                                                  {SelectedWeaponId2, "0"},
                                                                  {shakeTime, "0.2, 0.1"},
                                                                  {shakeAmount, "0.2, 0.05"},
                                                                  {shakeDecay, "15, 15"}};
        for (auto& [value, text] : values) value->field->text = text;
    }
    void FillSongsAndBalls() {
        for (SongData* song : SongTable::Instance().Listed()) {
            auto row = Create<songInfo>(songs);
            row->cover->sprite = SpriteManager::GetCover(song->Cover);
            row->nameText->text = song->Name;
            // Stars and crowns are made up from SortId, so they vary by row yet stay the same from
            // run to run. SortId 5 gives 5 % 4 = 1 star and 35 % 4 = 3 crowns; SortId 6 gives 2 of
            // each.
            row->starText->text = std::to_string(song->SortId % 4);
            row->crownText->text = std::to_string(song->SortId * 7 % 4);
            // One SortId in five offers the unlock button, so rows with and without it can be seen
            // side by side.
            row->btnUnlock->SetActive(song->SortId % 5 == 0);
        }
        for (auto& ball : WeaponTable::Instance().GetAllItem()) {
            // Balls with no time to be tried are left out, so this list can be shorter than the
            // table.
            if (ball.TryDuration == 0) continue;
            auto row = Create<equipInfo>(weapons);
            row->ball->ball = ball.Model();
            row->nameText->text = Localize::Name(ball.Name);
            row->progressText->text = "1/3";
            // A single row, ball 4011, shows the button; the progress above is the same text for
            // every ball.
            row->btnTime->SetActive(ball.Id == 4011);
        }
    }
    void FillSwitches() {
        // A leading minus marks a switch that is off. It is a sign for this list and never reaches
        // the label.
        for (std::string_view name : {"-prizeCardFeature",
                                      "ISCopyTableChannel",
                                      "-needInsertCard",
                                      "-ratingFeature",
                                      "-DailyPush",
                                      "returningPlayerFeature",
                                      "diyFeature",
                                      "shopFeature",
                                      "StarTaskFeature",
                                      "endlessFeature",
                                      "DiscoverBall",
                                      "SongDataTable",
                                      "LeaderboardFeature",
                                      "-VersionCheck",
                                      "-hasUnlockAllSongs",
                                      "-hasUnlockAllItems",
                                      "-isCheatInGame",
                                      "showFps",
                                      "-IpSim",
                                      "-TestBomb",
                                      "-Language bar"}) {
            const bool off = name.starts_with('-');
            auto one = Create<CheatSwitch>(switches);
            // The bool serves as the number of characters to skip: "-IpSim" drops one and reads
            // "IpSim", while "showFps" drops none.
            one->label->text = name.substr(off);
            one->toggle->on = !off;
        }
    }
    void FillWords() {
        // Each entry is an example of a command and what it is said to do. The rows just display
        // both texts, so a change here alters no behaviour.
        constexpr const char* all[][2] = {{"gem 500", "adds diamonds"},
                                          {"coin 3", "adds revive coins"},
                                          {"star 10", "adds stars"},
                                          {"snow 50", "adds snowflakes"},
                                          {"songs", "opens every song"},
                                          {"group 2", "opens a group of songs, with its level-up"},
                                          {"world 2026", "keeps to one world"},
                                          {"world off", "lets the worlds change again"},
                                          {"cheat", "runs cannot fail"},
                                          {"fast", "the same, ten times as fast"},
                                          {"time 0.5", "speed of everything"},
                                          {"scale 60", "draws at 60 % of the size"},
                                          {"low 1", "fewer effects"},
                                          {"fps", "pictures a second, in the corner"},
                                          {"log debug", "writes everything into the log"},
                                          {"log info", "writes less"},
                                          {"table", "names the song table in the log"},
                                          {"hit drum", "another sound of landings"},
                                          {"lag 8", "makes every diamond block heavier"},
                                          {"forget everything", "erases all that is saved, and quits"}};
        for (auto& [word, info] : all) {
            auto row = Create<CheatWord>(words);
            row->word->text = word;
            row->info->text = info;
        }
    }
};
SAMPLE(CheatWnd2)

class SongDataTableItem final : public UIItemBase {
public:
    Ref<Text> m_text;
    FIELDS(m_text)
};
SAMPLE(SongDataTableItem)

class SongDataTableChangeWnd final : public WindowBase<SongDataTableChangeWnd, WindowKind::Cover> {
public:
    // Rows are added here for each table name, and each row's object must carry a Toggle of its
    // own.
    Ref<SceneObject> list;
    Ref<Button> btnConfirm, btnClose;
    FIELDS(list, btnConfirm, btnClose)

protected:
    void ShowSample() override {
        for (std::string_view name :
             {"songs", "songs-default", "songs-spanish", "songs-french", "songs-east-asian", "songs-arabic"}) {
            auto item = Create<SongDataTableItem>(list);
            item->m_text->text = name;
            // Set on every row, not just the matching one, so exactly one toggle is on whatever
            // state the layout gave them.
            item->object().Get<Toggle>()->on = name == "songs-default";
        }
    }
};
SAMPLE(SongDataTableChangeWnd)

class StartToggle final : public UIItemBase {
public:
    Ref<Text> label;
    FIELDS(label)
};
SAMPLE(StartToggle)

class StartPanel final : public WindowBase<StartPanel> {
public:
    std::array<Ref<StartToggle>, 6> toggles;
    // The size has to match the three scene names in ShowSample, because it sets how far the loop
    // there reads.
    std::array<Ref<CheatTile>, 3> sceneBtn;
    Ref<Slider> slider, groundSpeedSlider;
    Ref<Text> playerSpeedTxt, groundSpeedTxt;
    FIELDS(toggles, sceneBtn, slider, groundSpeedSlider, playerSpeedTxt, groundSpeedTxt)

protected:
    void ShowSample() override {
        // A copy of the list is kept for the whole method, as the loop below reads it by position.
        const SongList songs = SongTable::Instance().Listed();
        // The loop goes by the number of toggles, so the table must list at least six songs; the
        // index is not checked against it.
        for (size_t i = 0; i < toggles.size(); ++i) toggles[i]->label->text = songs[i]->Name;
        // Just the first toggle is switched on. The other five keep the state they have in the
        // layout.
        toggles[0]->object().Get<Toggle>()->on = true;
        constexpr const char* scenes[] = {"Splash", "Home", "Level"};
        for (size_t i = 0; i < sceneBtn.size(); ++i) sceneBtn[i]->label->text = scenes[i];
        // The slider positions and the speeds in the texts below are set independently. Neither is
        // worked out from the other, so a change to one needs the other changed by hand.
        slider->value = 0.2f;
        groundSpeedSlider->value = 0.08f;
        playerSpeedTxt->text = "Player speed 25";
        groundSpeedTxt->text = "Ground speed 10";
    }
};
SAMPLE(StartPanel)

} // namespace
