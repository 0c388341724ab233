/*
 * Defines the workshop's typed commands as a table of words, examples, descriptions and functions,
 * together with the parser that finds and runs them. `Read` recognises one command and its number,
 * `IsValid` applies it to each part of a line with commas, and `Run` carries the parts out in
 * order. An empty example marks a command without a number; its function still receives one and
 * ignores it. The functions change shared settings, switches and the player's account directly, so
 * their effects outlast the call.
 */
#include "dev/Cheats.h"

#include "content/Rewards.h"
#include "content/Songs.h"
#include "content/StarTask.h"
#include "core/DebugSettings.h"
#include "core/Messages.h"
#include "core/PrefsStore.h"
#include "core/Resolution.h"
#include "core/Settings.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/PercentTable.h"
#include "data/PlayerAccount.h"
#include "data/SongTable.h"
#include "data/Terms.h"
#include "data/WeaponTable.h"
#include "dev/CheatWnd2.h"
#include "engine/Program.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/device/Device.h"
#include "engine/object/Scenes.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"
#include "engine/time/Calendar.h"
#include "engine/time/Time.h"
#include "home/LevelUpWnd.h"
#include "level/EndlessSpeed.h"
#include "play/GameScene.h"
#include "play/LevelSounds.h"
#include "services/AdRevenue.h"
#include "services/HouseAds.h"
#include "ui/UILanguageLayout.h"
#include "ui/WindowBase.h"
#include "world/HitEffectManager.h"
#include "world/Worlds.h"

namespace {

// Raises the balance and the total by the same amount, as if the player had earned it. Fractions
// are cut off, so 2.9 adds 2.
void AddTo(Stored<int>& balance, Stored<int>& total, double amount) {
    balance += int(amount);
    total += int(amount);
    Messages::UpdateResource();
}

void UnlockSongs(const SongList& songs) {
    for (auto* song : songs) song->SetUnlocked();
    // Sent once after the loop, so that listeners react to the finished state and not to each
    // song.
    Messages::UnlockSongUI();
}

/// Unlocks the songs of a group as if the player had reached their level.
void UnlockGroup(double number) {
    auto& groups = SongTable::Instance().Groups();
    auto group = groups.find(int(number));
    // An unknown or empty group changes nothing.
    if (group == groups.end() || group->second.empty()) return;
    // Works on a copy, because erasing from the group itself would take the songs out of the
    // table.
    SongList byLevel = group->second;
    std::erase_if(byLevel, [](auto* song) { return !TermsOf(*song).comesWithLevel(); });
    UnlockSongs(byLevel);
    // `front` needs at least one song, so a group without songs that come with a level opens no
    // window.
    if (!byLevel.empty()) LevelUpWnd::Open(byLevel.front());
}

/// Hides this many parts of the level, beginning with those that take longest to draw.
void HideParts(double count) {
    int number = 0;
    // Numbers the parts from 1 and shows those above `count`. With 2, scenery and weather are
    // hidden, and effects stay because 3 > 2. Each part is set either way, so a smaller number
    // later brings parts back.
    for (const char* part : {"scenery", "weather", "effects", "wave", "arches", "tune", "trail"})
        Scenes::Find(part)->SetActive(++number > count);
}

/// Shows the ad card, which usually only appears while a level loads, and returns it.
Ref<SceneObject> ShowAdCard() {
    Windows::BannerBgWnd.Open(AdFormat::Card);
    const auto window = WindowRegistry::Find(Windows::BannerBgWnd);
    return window ? window->object().Find("card") : nullptr;
}

/// Saves the positions of texts and images in the window behind the workshop.
void WriteLayout(double) {
    std::string rows;
    // Passes over hints and the workshop itself. If several windows are shown, each one replaces
    // `rows`, and the last in the list is saved.
    for (auto& window : WindowRegistry::AllWindows())
        if (window->isShown() && window->kind != WindowKind::Hint && window->object().name != CheatWnd2::Name().text)
            rows = UILanguageLayout::RowsOf(window->object());
    const auto file = Files::Saves("positions.txt");
    if (Files::Write(file, rows)) Log::Info("Saved rows for assets/tables/positions.txt in {}", file.string());
}

void SetLogLevel(Log::Level level) {
    Log::lowestLevel = level;
    Settings::logLevel = int(level);
}

void SetDay(double days) {
    // Returns to the real date first, so that the days count from today. Using "day 1" twice still
    // gives tomorrow, not the day after.
    Calendar::Set({});
    if (days != 0) Calendar::Set(Calendar::Now() + std::chrono::days(int(days)));
}

void EndFestivalIn(double days) {
    // Counts from the calendar's present day, which `SetDay` may have moved.
    Switches::Now().Xmas_Over_Time = Calendar::Text(Calendar::Now() + std::chrono::days(int(days)));
}

/// Uses the landing sounds of a ball until the next run.
void UseSoundsOf(double ball) {
    const auto level = GameScene::Instance();
    const auto* row = WeaponTable::Instance().Find(int(ball));
    // Needs both a level in the scene and a ball with this id; otherwise the sounds stay as they
    // are.
    if (level && row) level->object().Get<LevelSounds>()->UseBall(row->LandingSounds());
}

void GiveNextReward(double) {
    if (const auto gift = Songs::GiftAfterRun()) Rewards::Give(*gift);
}

// `Read` takes the first row that fits. The words must be in lower case, because the workshop
// lowers the typed text before it looks them up. The example is more than help: if it isn't empty,
// the command requires a number.
constexpr Cheats::Command all[] = {
    {"gem", "500", "adds diamonds", [](double n) { AddTo(PlayerAccount::diamonds, PlayerAccount::diamondsEver, n); }},
    {"coin", "3", "adds revive coins",
     [](double n) { AddTo(PlayerAccount::reviveCoins, PlayerAccount::reviveCoinsEver, n); }},
    {"star", "10", "adds stars",
     [](double n) {
         // The stars are added first, so that `GiveEarned` already sees the new total.
         PlayerAccount::stars += int(n);
         StarTask::GiveEarned();
         Messages::UpdateResource();
     }},
    {"snow", "50", "adds snowflakes", [](double n) { PlayerAccount::snowflakes += int(n); }},
    {"level", "7", "sets the player's level; home celebrates it",
     [](double n) {
         PlayerAccount::level = int(n);
         PlayerAccount::hasNewLevel = true;
         Messages::UpdateResource();
     }},
    {"songs", "", "unlocks all songs", [](double) { UnlockSongs(SongTable::Instance().ListedAndEventSongs()); }},
    {"balls", "", "unlocks all balls",
     [](double) {
         for (auto& ball : WeaponTable::Instance().Rows()) ball.SetUnlocked();
     }},
    {"gift", "", "gives the next locked ball or song", GiveNextReward},
    {"group", "2", "unlocks a group of songs, with its level-up", UnlockGroup},
    {"day", "1", "moves on this many days; 0 returns to today", SetDay},
    {"festival", "3", "ends the festival in this many days", EndFestivalIn},
    {"world", "2026", "always uses this world; 0 lets it change", [](double n) { Worlds::lockedWorld = int(n); }},
    {"cheat", "", "lets the ball steer itself", [](double) { DebugSettings::steersItself = true; }},
    {"fast", "", "lets the ball steer itself, ten times as fast",
     [](double) {
         DebugSettings::steersItself = true;
         DebugSettings::songSpeed = 10;
     }},
    {"pick up", "1", "puts balls on the next road; 0 stops that",
     [](double n) { DebugSettings::hasBallsOnRoad = n > 0; }},
    {"stack", "1", "puts stacking balls on the road; 0 stops that",
     [](double n) {
         // Sets both switches, because stacking needs balls on the road. "stack 0" therefore also
         // ends what "pick up 1" began.
         DebugSettings::hasBallsOnRoad = n > 0;
         DebugSettings::stacksBalls = n > 0;
     }},
    {"bombs", "1", "adds dark and great lanterns; 0 stops that",
     [](double n) { DebugSettings::testsLanterns = n > 0; }},
    {"tempo", "0.5", "sets the speed of songs; 1 is normal", [](double n) { DebugSettings::songSpeed = float(n); }},
    {"time", "0.5", "sets the speed of everything but the music", [](double n) { Time::scale = float(n); }},
    {"endless", "0.2", "speed added by each step of an endless run",
     [](double n) {
         // Keeps the two speeds in proportion, with a round worth five steps: 0.2 per step gives 1
         // per round.
         EndlessSpeed::perStep = float(n);
         EndlessSpeed::perRound = 5 * float(n);
     }},
    {"scale", "60", "draws the world at this percentage of its size", [](double n) { Resolution::Set(int(n)); }},
    {"lag", "30", "adds milliseconds to every frame", [](double n) { DebugSettings::extraFrameMs = int(n); }},
    {"network", "", "gets videos from a pretend ad network", [](double) { HouseAds::PlugIn(); }},
    {"revenue", "0.05", "logs what a video has earned", AdRevenue::Add},
    {"low", "1", "shows fewer effects; 0 brings them back", [](double n) { Settings::hasFewEffects = n > 0; }},
    {"ink", "1", "paints landings in ink; 0 stops that", [](double n) { HitEffectManager::drawsInk = n > 0; }},
    {"arrows", "1", "shows arrows past all traps; 0 stops that",
     [](double n) { PlayerAccount::alwaysShowsArrows = n > 0; }},
    {"landings", "4012", "uses this ball's landing sounds", UseSoundsOf},
    {"bare", "2", "hides up to 7 parts of the level; 0: none", HideParts},
    {"layout", "", "saves the positions in this window", WriteLayout},
    {"log debug", "", "logs everything", [](double) { SetLogLevel(Log::Level::Debug); }},
    {"log info", "", "logs less", [](double) { SetLogLevel(Log::Level::Info); }},
    {"log error", "", "logs only errors", [](double) { SetLogLevel(Log::Level::Error); }},
    {"strip", "1", "shows the ad banner on every page; 0 hides it",
     [](double n) { n > 0 ? void(Windows::BannerBgWnd.Open(AdFormat::Banner)) : Windows::BannerBgWnd.Close(); }},
    {"card size", "0.8", "shows the ad card at this size", [](double n) { ShowAdCard()->scale = vec3(float(n)); }},
    {"card height", "100", "moves the ad card up by this many units",
     [](double n) { ShowAdCard()->position.y = float(n); }},
    {"channel", "1", "sets and logs the player's channel",
     [](double n) {
         // `GetChannel` comes first, because it may choose another channel.
         PercentTable::Instance().GetChannel(Device::Version());
         // Replaces whatever channel the call above has settled on, so the typed number is the one
         // that remains.
         PercentTable::Instance().SetChannel(int(n));
     }},
    {"channels", "", "logs all channels and their shares",
     [](double) {
         for (auto& row : PercentTable::Instance().Rows())
             Log::Info("{}: {}, {}", row.Name, row.Percent, row.PercentOldUser);
     }},
    {"table", "", "logs the name of the song table",
     [](double) { Log::Info("Song table: {}", SongTable::Instance().TableName()); }},
    {"forget everything", "", "deletes everything that is saved, and quits",
     [](double) {
         PrefsStore::DeleteAll();
         Store::StopSaving(); // otherwise the game would save new values before it quits
         Program::Quit();
     }},
};

} // namespace

std::span<const Cheats::Command> Cheats::All() { return all; }

// Returns the command with its number, or nothing if the words don't fit exactly. "gem 500" leaves
// " 500" after the word and gives 500, while "gem500" is refused because the space is missing.
std::optional<Cheats::Call> Cheats::Read(std::string_view words) {
    words = Numbers::Trim(words);
    for (auto& command : all) {
        // The same beginning isn't enough. "channels" also starts with "channel", but the
        // remaining "s" is no number after a space, so the search goes on to the longer word.
        if (!words.starts_with(command.word)) continue;
        const auto rest = words.substr(command.word.size());
        if (command.example.empty()) {
            // A command without a number accepts nothing after its word, so "songs 5" isn't valid.
            if (rest.empty()) return Call{&command};
        } else if (auto number = Numbers::ReadShort(rest); number && rest.starts_with(' ')) {
            return Call{&command, *number};
        }
    }
    return {};
}

bool Cheats::IsValid(std::string_view line) {
    // A single part that can't be read makes the whole line invalid, as in "gem 500, gems".
    return std::ranges::all_of(TableParser::Split(line, ",", true), [](auto words) { return Read(words).has_value(); });
}

bool Cheats::Run(std::string_view line) {
    // Checks the whole line before anything runs, so a typo in the last command doesn't leave the
    // earlier ones carried out. It also ensures that `Read` finds a call for each part below,
    // which is why `call` is used without another check.
    if (!IsValid(line)) return false;
    for (auto words : TableParser::Split(line, ",", true)) {
        const auto call = Read(words);
        // The order can matter: "day 2, festival 3" moves the date first, so the festival ends
        // five days from the real date.
        call->command->run(call->number);
    }
    return true;
}
