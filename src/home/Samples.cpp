// Sample data for windows with long lists, shown by `--window`.
#include "content/DailySongs.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "flow/UISongItem.h"
#include "home/DIYSearchWnd.h"
#include "home/DIYSongRows.h"
#include "home/ListRows.h"
#include "home/MainUIWnd.h"
#include "ui/UITimeView.h"

namespace {

/// Sets up a player who has played for some weeks.
void SetUpSamplePlayer(const SongList& songs) {
    PlayerAccount::level = 12;
    PlayerAccount::diamonds = 1240;
    PlayerAccount::experience = PlayerAccount::experienceNeeded * 0.72f;
    PlayerAccount::stars = 14;
    PlayerAccount::starTasksDone = 1;
    // The first eight songs get these stars, so the list must have at least eight. Three stars
    // give three plays and 330 diamonds; none leaves a song with no plays.
    constexpr int stars[] = {3, 3, 2, 3, 0, 0, 0, 1};
    for (size_t i = 0; i < std::size(stars); ++i) {
        // The record is const but its fields can be assigned, because they give access to values
        // kept elsewhere.
        const SongRecord record = RecordOf(*songs[i]);
        record.stars = stars[i];
        record.timesPlayed = stars[i];
        record.diamonds = 110 * stars[i];
    }
    for (auto* song : songs) song->hasDot = false;
    RecordOf(*songs[1]).best() = 48210; // the song whose music plays at home
    RecordOf(*songs[1]).hasFullCombo = true;
    RecordOf(*songs[3]).isFavourite = true;
    DailySongs::drawnAt = Calendar::Now();
    DailySongs::firstSong = 1006;
}

/// Fills in texts and numbers that barely fit.
void UseLongTexts(SongData& song) {
    // Replaces values from `SetUpSamplePlayer`, so it has to run after that.
    PlayerAccount::diamonds = 1234567;
    PlayerAccount::level = 128;
    song.Name = "The Very Long Way Home Along the Old Canal";
    song.Author = "The Quite Considerable Orchestra of Upper Saltmarsh";
    RecordOf(song).best() = 1234567;
    RecordOf(song).hasFullCombo = true;
}

void ShowSomeFavourites(InfiniteScroll& list, const SongList& songs) {
    // Static, because the list of favourites holds pointers to these songs, and the rows still use
    // them after this function has returned.
    static std::array<SongData, 5> own;
    const char* names[] = {"Late Train Home", "Waltz for the Neighbours, Part 2", "Demo 4 (final)",
                           "Kitchen Session: The Very Long Way Home Along the Canal", "Rain on Tin"};
    SongList all;
    for (size_t i = 0; i < own.size(); ++i) {
        // The ids run from -1 to -5, so each of these songs has its own.
        own[i].SongId = -int(i) - 1;
        own[i].Name = names[i];
        // Whole-number division gives falling scores: 31960, 15980, 10653, 7990 and 6392.
        RecordOf(own[i]).best() = int(31960 / (i + 1));
        all.push_back(&own[i]);
    }
    list.Clear();
    // Captures a copy of the list, since `all` ends with this function. Only the pointers are
    // copied; the songs stay in `own`.
    list.Add<DIYSongShelf>([all](DIYSongShelf& shelf) { shelf.Show(all); });
    list.Add<UISongGroup>([](UISongGroup& row) { row.Show("@favourites_marked"); });
    // `SetUpSamplePlayer` has marked the first of these as a favourite and given the second a best
    // score.
    UISongItem::AddTo(list, SongList{songs[3], songs[1]});
    list.Add<UISongStayUp>([](auto&) {});
}

void ShowSomeFestival(InfiniteScroll& list) {
    list.Clear();
    PlayerAccount::snowflakes = 68;
    list.Add("UIChristmasTimeLeft", [](SceneObject& row) {
        // 293 hours from now, which is 12 days and 5 hours.
        row.Below<UITimeView>()->deadline = Calendar::Now() + std::chrono::hours(12 * 24 + 5);
        row.Find("giftDot")->SetActive(true);
    });
    UISongItem::AddTo(list, SongTable::Instance().OfTab(SongTab::Festival));
    list.Add<SideRoadsItem>([](auto&) {});
}

} // namespace

// Puts the window into a known state, then changes it for the requested sample. The player's data
// must be set before `Fill`, and the sample lists for favourites and festival come after it,
// because they clear their list and put their own rows in.
void MainUIWnd::ShowSample() {
    greeting->Cancel();
    tabMenus->ChangeTab(All); // the last sample may have left another tab open
    // `list` belongs to the open tab, so the tab has to be changed first.
    list->scroll().offset = 0;
    const SongList songs = SongTable::Instance().Listed();
    const auto& state = SampleState();
    SetUpSamplePlayer(songs);
    if (state == "long") UseLongTexts(*songs[1]);
    Messages::UpdateResource();
    Fill();

    if (state == "making")
        After(0.1f, [this] {
            const auto item = allSongs->object().Below<DIYSongTipsItem>();
            item->SetEnabled(false); // OnFrame would hide the progress again
            item->ShowProgress("Late Train Home", 0.42f);
        });
    if (state == "favourites") ShowSomeFavourites(*favouriteSongs, songs);
    if (state == "festival") ShowSomeFestival(*festivalSongs);
    const char* tabs[] = {"", "hot", "favourites", "festival"};
    // The position of a name equals its value in `Tab`: "hot" is at 1, which is `Hot`. States that
    // aren't in the array, such as "long" or "scrolled", leave the tab with all songs open.
    if (auto tab = std::ranges::find(tabs, state); tab != std::end(tabs)) tabMenus->ChangeTab(int(tab - tabs));
    if (state == "scrolled") After(0.7f, [this] { list->scroll().offset = 1180; });
}

void DIYSearchWnd::ShowSample() {
    const auto& state = SampleState();
    reading->Cancel();
    sounds.clear();
    if (state != "empty")
        for (auto [name, place] : {std::pair("Late Train Home", ""),
                                   {"01 Grandma's Radio (live, 1998)", "Tapes"},
                                   {"Demo 4 (final final)", "Band"},
                                   {"Rain on Tin", ""},
                                   {"track07", "Downloads"},
                                   {"فيروز الشاطئ", ""},
                                   {"Kitchen Session", "Band"},
                                   {"Waltz for the Neighbours", ""},
                                   {"夜行列車", ""}})
            sounds.push_back({name, name, place}), sounds.back().UpdateKeys();
    // "ain" occurs inside a word in both "Late Train Home" and "Rain on Tin", so it shows matches
    // that aren't at the start of a title.
    input->Set(state == "typing" ? "ain" : "");
    Search();
    if (state != "making") return;
    // Called by hand once, because the window is disabled next. It must come before the lines that
    // show the progress, or it would undo them.
    OnFrame();
    SetEnabled(false); // OnFrame would hide the progress again
    scroll->SetActive(false);
    making->SetActive(true);
    makingWave->Show(0.62f);
    makingName->text = "Late Train Home";
}
