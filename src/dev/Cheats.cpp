#include "dev/Cheats.h"

#include "content/Rewards.h"
#include "content/Songs.h"
#include "content/StarTask.h"
#include "core/DebugSettings.h"
#include "core/Messages.h"
#include "core/PrefsStore.h"
#include "core/Resolution.h"
#include "core/Settings.h"
#include "core/Windows.h"
#include "data/PercentTable.h"
#include "data/PlayerAccount.h"
#include "data/SongTable.h"
#include "data/Terms.h"
#include "data/WeaponTable.h"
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

void Earn(Stored<int>& balance, Stored<int>& total, double more) {
    balance += int(more);
    total += int(more);
    Messages::UpdateResource();
}

void OpenSongs(const SongList& songs) {
    for (auto* song : songs) song->SetUnLock();
    Messages::UnlockSongUI();
}

/// Unlocks the songs of a group as if the player had reached their level.
void OpenGroup(double number) {
    auto& groups = SongTable::Instance().Groups();
    auto group = groups.find(int(number));
    if (group == groups.end() || group->second.empty()) return;
    SongList byLevel = group->second;
    std::erase_if(byLevel, [](auto* song) { return !TermsOf(*song).isBroughtByLevel(); });
    OpenSongs(byLevel);
    if (!byLevel.empty()) LevelUpWnd::Open(byLevel.front());
}

/// Hides the given number of parts, beginning with those that take longest to draw.
void HideParts(double count) {
    int number = 0;
    for (const char* part : {"scenery", "weather", "effects", "wave", "joints", "tune", "trail"})
        Scenes::Find(part)->SetActive(++number > count);
}

/// Writes the text positions of the window below the workshop.
void WriteLayout(double) {
    std::string rows;
    for (auto& window : WindowRegistry::AllWindows())
        if (window->shown() && window->kind != WindowKind::Hint && window->object().name != "CheatWnd2")
            rows = UILanguageLayout::RowsOf(window->object());
    const auto file = Files::Saves("positions.txt");
    if (Files::Write(file, rows)) Log::Info("{} holds rows for assets/tables/positions.txt", file.string());
}

void LogFrom(Log::Level level) {
    Log::lowest = level;
    Settings::logLevel = int(level);
}

void SetDay(double days) {
    Calendar::Set({});
    if (days != 0) Calendar::Set(Calendar::Now() + std::chrono::days(int(days)));
}

/// Uses the landing sounds of a ball until the next run.
void SoundLike(double ball) {
    const auto level = GameScene::Instance();
    const auto* row = WeaponTable::Instance().GetItem(int(ball));
    if (level && row) level->object().Get<LevelSounds>()->UseBall(row->GetHitSounds());
}

/// Gives the ball or song that a run might bring one day.
void GiveNext(double) {
    if (const auto gift = Songs::GiftAfterRun()) Rewards::Give(*gift);
}

constexpr Cheats::Command all[] = {
    {"gem", "500", "adds diamonds", [](double n) { Earn(PlayerAccount::diamonds, PlayerAccount::diamondsEver, n); }},
    {"coin", "3", "adds revive coins",
     [](double n) { Earn(PlayerAccount::reviveCoins, PlayerAccount::reviveCoinsEver, n); }},
    {"star", "10", "adds stars",
     [](double n) {
         PlayerAccount::stars += int(n);
         StarTask::Update();
         Messages::UpdateResource();
     }},
    {"snow", "50", "adds snowflakes", [](double n) { PlayerAccount::snowflakes += int(n); }},
    {"level", "7", "the player has reached it: home celebrates",
     [](double n) {
         PlayerAccount::level = int(n);
         PlayerAccount::hasNewLevel = true;
         Messages::UpdateResource();
     }},
    {"songs", "", "opens every song", [](double) { OpenSongs(SongTable::Instance().ListedAndFestival()); }},
    {"balls", "", "every ball is the player's",
     [](double) {
         for (auto& ball : WeaponTable::Instance().GetAllItem()) ball.SetUnlock();
     }},
    {"gift", "", "the next ball or song that is still to be had", GiveNext},
    {"group", "2", "opens a group of songs, with its level-up", OpenGroup},
    {"day", "1", "so many days on, and the clock stands; 0 is today", SetDay},
    {"world", "2026", "keeps to one world; 0 lets them change again", [](double n) { Worlds::lockedTo = int(n); }},
    {"cheat", "", "runs cannot fail", [](double) { DebugSettings::steersItself = true; }},
    {"fast", "", "the same, ten times as fast",
     [](double) {
         DebugSettings::steersItself = true;
         DebugSettings::songSpeed = 10;
     }},
    {"pick up", "1", "balls lie on the road from the next run on; 0 ends it",
     [](double n) { DebugSettings::ballsOnRoad = n > 0; }},
    {"stack", "1", "the same, and they carry each other; 0 ends it",
     [](double n) { DebugSettings::ballsOnRoad = n > 0, DebugSettings::UseBallStacking = n > 0; }},
    {"bombs", "1", "dark and great lanterns in the next run of the range; 0 ends it",
     [](double n) { DebugSettings::TestBomb = n > 0; }},
    {"tempo", "0.5", "how fast songs run; 1 is their own speed", [](double n) { DebugSettings::songSpeed = float(n); }},
    {"time", "0.5", "speed of everything but the music", [](double n) { Time::scale = float(n); }},
    {"endless", "0.2", "how much faster each step of an endless run is",
     [](double n) {
         EndlessSpeed::perStep = float(n);
         EndlessSpeed::perRound = 5 * float(n);
     }},
    {"scale", "60", "draws the world at so many percent of its size", [](double n) { Resolution::Set(int(n)); }},
    {"lag", "30", "every picture takes so many milliseconds more", [](double n) { DebugSettings::NeedLag = int(n); }},
    {"network", "", "videos come from a stand-in for an ad network, the best paid first",
     [](double) { HouseAds::PlugIn(); }},
    {"revenue", "0.05", "the event log hears that a video earned that", AdRevenue::Add},
    {"low", "1", "fewer effects; 0 brings them back", [](double n) { Settings::fewEffects = n > 0; }},
    {"ink", "1", "landings are brushed instead of lit; 0 ends it", [](double n) { HitEffectManager::inInk = n > 0; }},
    {"arrows", "1", "show the way past all traps; 0 ends it",
     [](double n) { PlayerAccount::alwaysShowsArrows = n > 0; }},
    {"landings", "4012", "those of the present run sound like this ball's", SoundLike},
    {"bare", "2", "the present level without so many of its parts, up to 7; 0 brings them back", HideParts},
    {"layout", "", "writes down where the texts of this window stand: rows for positions.txt", WriteLayout},
    {"log debug", "", "writes everything into the log", [](double) { LogFrom(Log::Level::Debug); }},
    {"log info", "", "writes less", [](double) { LogFrom(Log::Level::Info); }},
    {"log error", "", "writes only what goes wrong", [](double) { LogFrom(Log::Level::Error); }},
    {"strip", "1", "at the lower edge of every page; 0 takes it away",
     [](double n) { n > 0 ? void(Windows::BannerBgWnd.Open()) : Windows::BannerBgWnd.Close(); }},
    {"channel", "1", "the player has come by this one; the log names it",
     [](double n) {
         PercentTable::Instance().GetChannel(Device::Version()); // in a new version, this call draws a channel first
         PercentTable::Instance().Choose(int(n));
     }},
    {"channels", "", "writes all of them into the log, with their shares among new and old players",
     [](double) {
         for (auto& row : PercentTable::Instance().GetAllItem())
             Log::Info("{}: {}, {}", row.Name, row.Percent, row.PercentOldUser);
     }},
    {"table", "", "names the song table in the log",
     [](double) { Log::Info("The songs come from {}", SongTable::Instance().TableName()); }},
    {"forget everything", "", "erases all that is saved, and quits",
     [](double) {
         PrefsStore::DeleteAll();
         Store::StopSaving(); // otherwise the current run would still be recorded
         Program::Quit();
     }},
};

} // namespace

std::span<const Cheats::Command> Cheats::All() { return all; }

std::optional<Cheats::Order> Cheats::Read(std::string_view words) {
    words = Numbers::Trim(words);
    for (auto& command : all) {
        if (!words.starts_with(command.word)) continue;
        const auto rest = words.substr(command.word.size());
        if (command.sample.empty()) {
            if (rest.empty()) return Order{&command};
        } else if (auto number = Numbers::ReadShort(rest); number && rest.starts_with(' ')) {
            return Order{&command, *number};
        }
    }
    return {};
}

bool Cheats::Run(std::string_view line) {
    std::vector<Order> orders;
    for (auto words : TableParser::Split(line, ",", true)) {
        auto order = Read(words);
        if (!order) return false;
        orders.push_back(*order);
    }
    for (auto& order : orders) order.command->run(order.number);
    return true;
}
