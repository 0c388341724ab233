#include "app/MainScript.h"

#include "content/ContentServer.h"
#include "content/DailyPush.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/OnlineFacts.h"
#include "content/Songs.h"
#include "content/StarTask.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/GameState.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "core/Startup.h"
#include "core/Switches.h"
#include "data/BuffTable.h"
#include "data/NoticeTable.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/Program.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/store/Store.h"
#include "events/DailyTasks.h"
#include "home/SearchWnd.h"
#include "home/SongMaker.h"
#include "play/GameScene.h"
#include "services/EventLog.h"
#include "services/OpenAdManager.h"
#include "ui/MessageBoxWnd.h"

namespace {

STORED(int, secondsPlayed, "TotalGameTime", 0);

template <class... Tables>
void CreateTables() {
    (Tables::Instance(), ...);
}

/// Logs this visit, and sets `hasComeBack` if the player's first day is over.
void TrackVisit() {
    auto now = Calendar::Now();
    auto& first = PlayerAccount::firstStart;
    if (first->empty() || *first > Calendar::DayText(now))
        first = Calendar::DayText(now); // a first day in the future means that the clock was set back
    auto firstDay = Calendar::Read(*first).value_or(now);
    if (Daily::IsNewerDay(now, firstDay)) Counters::hasComeBack = true;
    // compares days of the year: these three events aren't logged if New Year came in between
    int days = Calendar::DayOfYear(now) - Calendar::DayOfYear(firstDay);
    if (days == 1) EventLog::Add("user_homevisit_2nd");
    if (days == 3) EventLog::Add("user_homevisit_3rd");
    if (days == 7) EventLog::Add("user_homevisit_7th");
    if (Calendar::Day(now) - Calendar::Day(firstDay) == std::chrono::days(1) && Daily::daysAway == 1) {
        EventLog::Add("get_open_2nd");
        Daily::daysAway = 0; // so that this is logged only once
    }
    EventLog::Add("track_open", {{"version", Device::Version()},
                                 {"device", Device::FormFactor()},
                                 {"model", Device::Model()},
                                 {"memory", Device::MemoryMb()},
                                 {"group", Songs::GroupAtLevel(PlayerAccount::level)},
                                 {"stars", *PlayerAccount::stars}});
}

/// Returns the message about damaged saves. It lists what the player still has.
std::string DamageReport() {
    const auto balls = std::ranges::count_if(WeaponTable::Instance().Rows(), &WeaponData::IsUnlocked);
    return Localize::Text("saves_damaged", *PlayerAccount::diamonds, SongTable::Instance().CountUnlocked(), balls);
}

} // namespace

/// Reports lost or unsaved values, once each, and never during a song.
void MainScript::ReportSaveProblems() {
    const auto song = Performance::Instance();
    if (Startup::isInSplash || (song && song->state != Performance::State::Over)) return;
    if (Store::HasLostValues() && !hasReportedLoss) {
        hasReportedLoss = true;
        MessageBoxWnd::Show(*this, {.content = DamageReport()});
    } else if (Store::CannotSave() && !hasReportedFailure && !MessageBoxWnd::Instance()) {
        hasReportedFailure = true;
        MessageBoxWnd::Show(*this, {.content = "@save_failed"});
    }
}

void MainScript::Initialize() {
    if (std::exchange(hasStarted, true)) return;
    EventLog::Add("boot_StartUp");
    EventLog::Add("RAM", {{"memory", Device::MemoryMb()}});
    if (Settings::logLevel > 0) Log::lowestLevel = Log::Level(*Settings::logLevel);
    Program::drawsEverySecondFrame = Switches::Now().LimitFrameSwitch && Device::MemoryMb() < 4 * 1024;
    Daily::CheckNewDay();
    Run(Start());
}

void MainScript::OnFrame() {
    if (!Startup::isReady) return;
    Daily::CheckNewDay();
    ReportSaveProblems();
}

void MainScript::OnPause(bool isAway) {
    if (!SearchWnd::Instance()) OpenAdManager::OnPause(isAway); // no ad for players who come back to their search
    if (!isAway) return DailyPush::End();
    TrackPlayTime();
    DailyPush::Begin();
}

void MainScript::OnDestroy() { OnPause(true); }

void MainScript::OnFocus(bool hasFocus) {
    isInFront = hasFocus;
    if (!hasFocus) Messages::LevelPause();
}

void MainScript::TrackPlayTime() {
    const double seconds = Time::real - std::exchange(countedSince, Time::real);
    secondsPlayed += int(std::lround(seconds));
    EventLog::AddPlain("game_time", {{"seconds", seconds}});
    EventLog::AddAboutPlayer("total_game_time", *secondsPlayed);
}

Routine MainScript::Start() {
    co_await NextFrame(); // show the first frame before the work begins
    co_await ContentServer::Start();
    Switches::ReadServed(ContentServer::Find("remote.json"));
    EventLog::Add("boot_LoadConfig");
    Guard(*this, "tables", [] {
        // the country found online takes priority over the computer's settings
        SongTable::playerRegion->address = OnlineFacts::country->empty()
                                               ? Device::Country()
                                               : fmt::format("{} {}", *OnlineFacts::country, *OnlineFacts::city);
        SongTable::playerRegion->language = Languages::current;
        // the first scene has already loaded the table, before region and language were known
        SongTable::Instance().Reload();
        CreateTables<SongConfigTable, WeaponTable, BlockTable, ShopTable, ShopSkinTable, InPurchaseTable, BuffTable,
                     WorldTable, LevelExpTable, TipTable, NoticeTable, GroupThemeTable, TaskTable, XmasGiftTable,
                     RemoteDataTable>();
    });
    Guard(*this, "account", [this] {
        PlayerAccount::Init();
        for (auto* earned : {&PlayerAccount::level, &PlayerAccount::crownsSinceLevelUp, &PlayerAccount::snowflakes})
            earned->Follow(*this, [](int) { Songs::UnlockEarned(); });
        // stars won while a song was only free for a day count once it is unlocked
        Messages::UnlockSongUI.Add(*this, [] { StarTask::GiveEarned(); });
        TrackVisit();
    });
    EventLog::Add("boot_InitUIRoot");
    DailyTasks::Instance(); // starts counting songs and videos
    SongMaker::Instance();  // accepts dropped files even before the home screen opens
    OnlineFacts::Ask();
    DailyPush::End();
    EventLog::Add("boot_Start");
    Startup::isReady = true;
    EventLog::Add("boot_InitAds");
}
