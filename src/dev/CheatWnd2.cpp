/*
 * Builds a searchable window of developer tools. Opening it holds a running level and fills six
 * pages, and each row also goes into `entries` with the lower-case text that finds it. Typing
 * calls `Filter`, which hides the rows that don't match and tells what Enter would do; Enter then
 * calls `RunCommand`, which tries commands before window names. The pages must be filled before
 * the first `Filter`, which works on `entries` and `windowNames`. Closing continues the level only
 * if this window held it.
 */
#include "dev/CheatWnd2.h"

#include "content/Collection.h"
#include "core/Counters.h"
#include "core/DebugSettings.h"
#include "core/SceneParts.h"
#include "core/Settings.h"
#include "core/Switches.h"
#include "data/GameConstants.h"
#include "data/PlayerAccount.h"
#include "data/Terms.h"
#include "data/WeaponTable.h"
#include "dev/Cheats.h"
#include "dev/ShakeSettings.h"
#include "dev/SongDataTableChangeWnd.h"
#include "dev/WindowSample.h"
#include "engine/base/Geometry.h"
#include "engine/base/Letters.h"
#include "engine/base/Numbers.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/object/Scenes.h"
#include "level/EndlessSpeed.h"
#include "level/LevelSettings.h"
#include "play/GameScene.h"
#include "ui/MusicWaver.h"
#include "ui/WindowHistory.h"
#include "world/CameraShake.h"
#include "world/ColourSchemes.h"

#include <SDL_keycode.h>

REGISTER(CheatWnd2)

namespace {

/// Lets developers change a value of the current level's camera shake, and saves it.
CheatValue::Number ShakeValue(std::string_view name, float CameraShake::* member) {
    return {name,
            [member] {
                const auto shake = ShakeSettings::Shake();
                // Without a shake in the level, the row shows the default from a fresh
                // `CameraShake`.
                return double(shake ? (*shake).*member : CameraShake().*member);
            },
            [member](double number) {
                if (const auto shake = ShakeSettings::Shake()) (*shake).*member = float(number);
                ShakeSettings::Save();
            }};
}

/// Lets developers choose the world's colour scheme by its number. Numbers after the last scheme start again at the
/// first.
CheatValue::Number ColourSchemeValue() {
    return {"World, colours",
            [] {
                const auto colours = Scenes::Any<ColourSchemes>();
                return colours ? double(colours->current) : 0;
            },
            [](double number) {
                // Cuts off fractions and raises negative numbers to 0, so 2.9 chooses scheme 2 and
                // -1 chooses scheme 0.
                if (auto colours = Scenes::Any<ColourSchemes>()) colours->BlendTo(std::max(int(number), 0));
            }};
}

CheatValue::Number IdInUse(std::string_view name, Reward::Kind kind, const Stored<int>& inUse) {
    // Reads the stored id directly but writes through `Collection::Use`, so a typed id counts as a
    // choice of that item and not as a bare assignment.
    return {name, [&inUse] { return double(*inUse); },
            [kind](double number) { Collection::Use({.kind = kind, .id = int(number)}); }};
}

// An empty input matches every name, because `find` returns 0 for it. That is how an empty command
// line shows all rows.
bool Matches(std::string_view name, std::string_view input) { return name.find(input) != name.npos; }

std::string DescribeWindow(std::string_view window) {
    // Openings are counted by window name, so the state is cut off first: "SettingWnd:links" is
    // looked up as "SettingWnd". Without a colon, `find` returns npos and `substr` keeps the whole
    // text.
    const std::string_view name = window.substr(0, window.find(':'));
    const int count = WindowHistory::TimesOpened(name);
    return count == 0 ? fmt::format("Enter opens {}", window)
                      : fmt::format("Enter opens {} · opened {} times, last on {}", window, count,
                                    WindowHistory::LastOpened(name));
}

} // namespace

void CheatWnd2::OnOpen() {
    layer = UILayer::Guide;
    // Holds only a level that is playing or resuming. `hasPausedLevel` remembers this, so that
    // `OnClose` doesn't continue a level that was already paused when the workshop opened.
    if (auto song = Performance::Instance();
        song && (song->IsPlaying() || song->state == Performance::State::Resuming)) {
        hasPausedLevel = true;
        song->Hold();
    }
    FillWindows();
    FillValues();
    FillSongs();
    FillBalls();
    FillSwitches();
    FillWords();
    tabs->onToggleChange = [this](int chosen) {
        // The tab's number is used as the index into `page`, so both must be in the same order.
        for (int i = 0; i < int(page.size()); ++i) page[size_t(i)]->SetActive(i == chosen);
    };
    command->onChanged = [this](const std::string&) { Filter(); };
    command->onDone = [this] { RunCommand(); };
    btnRun->onClick = [this] { RunCommand(); };
    btnClose->onClick = [this] { Close(); };
    // Makes a click handler from a method of `songInfo` and calls it on the song rows. The inner
    // lambda copies `action`, because the parameter is gone by the time of the click.
    const auto forAll = [this](void (songInfo::*action)()) {
        return [this, action] {
            for (auto& row : songs->AllBelow<songInfo>(true)) ((*row).*action)();
        };
    };
    btnUnlockAll->onClick = forAll(&songInfo::Unlock);
    btnStarAll->onClick = forAll(&songInfo::AddStar);
    btnCrownAll->onClick = forAll(&songInfo::AddCrown);
    btnTable->onClick = [this] {
        SongDataTableChangeWnd::Open();
        Close();
    };
    // Runs once without any typing, so that the answer line has its text from the start.
    Filter();
    command->Focus();
}

void CheatWnd2::OnClose() {
    if (auto song = Performance::Instance(); song && hasPausedLevel) song->Continue();
}

void CheatWnd2::OnFrame() {
    // The arrow keys change pages only while there is no text for the cursor to move through. Both
    // keys in the same frame cancel out to 0.
    if (!command->text.empty()) return;
    const int step = int(Input::Pressed(SDLK_RIGHT)) - int(Input::Pressed(SDLK_LEFT));
    // From the last page, 5, the right key gives 6, which wraps to 0; from page 0, the left key
    // gives -1, which wraps to 5. The loop has to end at the first active page, or it could meet
    // the page it has just shown and move on again.
    for (int i = 0; step != 0 && i < int(page.size()); ++i)
        if (page[size_t(i)]->isActive()) return tabs->ChangeTab(Geometry::Wrap(i + step, int(page.size())));
}

void CheatWnd2::FillWindows() {
    for (auto* type : ComponentType::AllOf<Window>())
        if (type->name != object().name) windowNames.emplace_back(type->name);
    // This order ignores case, and it also decides which window opens when several match, because
    // `MatchingWindow` returns the first one.
    std::ranges::sort(windowNames, {}, Letters::Lower);
    for (auto& name : windowNames) {
        auto tile = Create<CheatTile>(windows);
        // Shortens the label only, so "SettingWnd" reads "Setting". The click and the search below
        // use the full name.
        tile->label->text = name.ends_with("Wnd") ? name.substr(0, name.size() - 3) : name;
        tile->object().Get<Button>()->onClick = [this, name] { OpenWindow(name); };
        entries.emplace_back(Letters::Lower(name), &tile->object());
    }
}

void CheatWnd2::FillValues() {
    using Number = CheatValue::Number;
    const auto fill = [this](const Ref<SceneObject>& list, std::initializer_list<Number> numbers) {
        for (auto& number : numbers) {
            auto row = Create<CheatValue>(list);
            row->Show(number);
            entries.emplace_back(Letters::Lower(number.name), &row->object());
        }
    };
    // Each pair becomes a `Number` that keeps a reference to the variable and a view of the name.
    // Only variables and texts that outlive the window can be listed here.
    fill(player, {{"Diamonds", PlayerAccount::diamonds},
                  {"Revive coins", PlayerAccount::reviveCoins},
                  {"Stars", PlayerAccount::stars},
                  {"Level", PlayerAccount::level},
                  {"Snowflakes", PlayerAccount::snowflakes},
                  {"Levels started", Counters::levelsStarted},
                  IdInUse("Ball", Reward::Ball, PlayerAccount::ballInUse),
                  IdInUse("Blocks", Reward::Blocks, PlayerAccount::blocksInUse)});
    fill(tuning, {{"Steering", LevelSettings::steeringSpeed},
                  {"Ball gravity", LevelSettings::ballGravity},
                  {"Softer hops", LevelSettings::hopSoftness},
                  {"Min. spiral blocks", LevelSettings::minSpiralBlocks},
                  {"Lantern speed", LevelSettings::lanternSpeed},
                  {"Lantern moment", LevelSettings::lanternMomentSeconds},
                  {"Music offset, ms", Settings::musicDelay},
                  {"Song speed", DebugSettings::songSpeed},
                  {"Min. frame rate", DebugSettings::minFrameRate},
                  {"Vibration, weak", GameConstants::weakVibrationMs},
                  {"Vibration, strong", GameConstants::strongVibrationMs},
                  {"Endless: round", EndlessSpeed::perRound},
                  {"Endless: step", EndlessSpeed::perStep},
                  ColourSchemeValue(),
                  ShakeValue("Shake, seconds", &CameraShake::shakeTimeValue),
                  ShakeValue("Shake, strength", &CameraShake::shakeAmount),
                  ShakeValue("Shake, swing", &CameraShake::decreaseFactor),
                  ShakeValue("Light, seconds", &CameraShake::lightTime),
                  ShakeValue("Light, strength", &CameraShake::lightAmount),
                  ShakeValue("Light, swing", &CameraShake::lightFactor),
                  {"Slower bars", MusicWaver::extraFrames},
                  {"Variant", SceneVariantSwitch::chosen}});
}

void CheatWnd2::FillSongs() {
    for (SongData* song : SongTable::Instance().ListedAndEventSongs()) {
        auto row = Create<songInfo>(songs);
        row->Show(*song);
        entries.emplace_back(Letters::Lower(song->Name), &row->object());
    }
}

void CheatWnd2::FillBalls() {
    for (auto& ball : WeaponTable::Instance().Rows()) {
        // Both buttons of the row deal with loans and their videos, so other balls get no row.
        if (!TermsOf(ball).canBorrow) continue;
        auto row = Create<equipInfo>(weapons);
        row->Show(ball);
        // Searches by the translated name on the row, because `Name` in the table is only a key.
        entries.emplace_back(Letters::Lower(row->nameText->text), &row->object());
    }
}

void CheatWnd2::FillSwitches() {
    // Turns bool and integer fields into switches and leaves out others, such as the text
    // `Xmas_Over_Time`, at compile time. An integer field shows as on unless it is 0, and flipping
    // its switch stores 1 or 0. The handler refers to the field itself, so the change applies at
    // once.
    Switches::Now().EachField([this]<class Member>(const char* name, Member& member) {
        if constexpr (std::is_integral_v<Member>) AddSwitch(name, member, [&member](bool on) { member = on; });
    });
    AddSwitch("isCheatInGame", DebugSettings::steersItself, [](bool on) { DebugSettings::steersItself = on; });
    AddSwitch("IpSim", DebugSettings::ignoresCountry, [](bool on) { DebugSettings::ignoresCountry = on; });
    AddSwitch("IsLowLevel", Settings::hasFewEffects, [](bool on) { Settings::hasFewEffects = on; });
}

void CheatWnd2::AddSwitch(std::string_view name, bool on, Function<void(bool)> write) {
    auto row = Create<CheatSwitch>(switches);
    row->label->text = name;
    row->toggle->on = on;
    row->toggle->onChanged = std::move(write);
    entries.emplace_back(Letters::Lower(name), &row->object());
}

void CheatWnd2::FillWords() {
    for (auto& one : Cheats::All()) {
        auto row = Create<CheatWord>(words);
        // A command without an example would end in a space, which `Trim` removes: "songs "
        // becomes "songs".
        const std::string text(Numbers::Trim(fmt::format("{} {}", one.word, one.example)));
        row->word->text = text;
        row->info->text = one.info;
        // A click only fills in the command line, so the example number can be changed before
        // Enter runs it.
        row->object().Get<Button>()->onClick = [this, text] {
            command->Set(text);
            command->Focus();
        };
        // The description can be searched too: "diamonds" finds "gem 500".
        entries.emplace_back(fmt::format("{} {}", text, one.info), &row->object());
    }
}

void CheatWnd2::Filter() {
    const std::string input = Letters::Lower(Numbers::Trim(command->text));
    // A complete command takes precedence, and then no window is looked up.
    const auto call = Cheats::Read(input);
    const std::string window = call ? "" : MatchingWindow();
    // `IsValid` is asked only if the input isn't a single command, so it stands for several with
    // commas between them, such as "gem 500, star 10".
    answer->text = call                     ? fmt::format("Enter: {}", call->command->info)
                   : input.empty()          ? fmt::format("{} windows · arrow keys change the page", windowNames.size())
                   : Cheats::IsValid(input) ? "Enter: runs all of them"
                   : window.empty()         ? "No command or window matches"
                                            : DescribeWindow(window);
    // Keeps only the part that names something. "gem 20" filters by "gem", so the row with the
    // example "gem 500" stays visible, and "settingwnd:links" filters by "settingwnd".
    const std::string_view name = std::string_view(input).substr(0, input.find(call ? ' ' : ':'));
    for (auto& entry : entries) entry.object->SetActive(Matches(entry.name, name));
}

/// Returns the first window whose name begins with the typed text, or else one whose name contains it.
std::string CheatWnd2::MatchingWindow() const {
    const std::string input = Letters::Lower(Numbers::Trim(command->text));
    // Without a colon, `min` turns npos into the length of the input. `substr(colon)` then returns
    // an empty text, where npos would make it throw.
    const size_t colon = std::min(input.find(':'), input.size());
    const std::string name = input.substr(0, colon);
    if (name.empty()) return {};
    for (bool mustStart : {true, false})
        for (auto& window : windowNames) {
            const std::string small = Letters::Lower(window);
            // Returns the name as it is registered, with the typed state after it: "setting:links"
            // gives "SettingWnd:links". The input was lowered above, so states reach the window in
            // lower case.
            if (mustStart ? small.starts_with(name) : Matches(small, name)) return window + input.substr(colon);
        }
    return {};
}

void CheatWnd2::RunCommand() {
    // Keeps its own copy of the text, which is still needed after the window has closed. A text
    // that is both a command and part of a window's name runs the command.
    if (const std::string line = Letters::Lower(command->text); Cheats::IsValid(line)) {
        Close(); // first, because a level that continues resets what some commands change
        Cheats::Run(line);
        return;
    }
    // If no window matches either, the workshop stays open with the text in place.
    if (auto window = MatchingWindow(); !window.empty()) OpenWindow(window);
}

void CheatWnd2::OpenWindow(const std::string& name) {
    Close();
    WindowSample::Open(name);
}

void CheatWnd2::ShowSample() {
    const auto& state = SampleState();
    if (state == "typed") command->Set("prof");
    constexpr std::string_view pages[] = {"", "values", "songs", "balls", "switches", "commands"};
    // The place in the list is the page number, so "songs" opens page 2, and the list must follow
    // the order of the tabs. Other states, such as "typed", leave the page as it is.
    if (auto found = std::ranges::find(pages, state); found != std::end(pages)) tabs->ChangeTab(int(found - pages));
}
