/*
 * Fills the profile page from the stored data when it opens: totals are added up from the song
 * records, the unlocked balls are put in order, and the best runs go into numbered rows. OnOpen
 * sets the callbacks first, then fills the page, and hides the best runs at the end if the
 * leaderboard is switched off. A new name goes from ShowNameField to SaveName, which OnFrame and
 * OnBack also call while the field is active. After a change of language, only the parts with
 * translated words or dates are filled again.
 */
#include "settings/ProfileWnd.h"

#include "content/BestRuns.h"
#include "content/Collection.h"
#include "content/Festival.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/Share.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/WeaponTable.h"
#include "engine/object/Register.h"
#include "music/DIYSongImporter.h"
#include "services/EventLog.h"
#include "settings/PlayerName.h"

REGISTER(ProfileCount)
REGISTER(ProfileWnd)
const auto Windows::ProfileWnd = ::ProfileWnd::Name();

namespace {

/// What the player has won in all songs together, and how many songs there are.
struct Totals {
    int stars = 0, crowns = 0, cups = 0, medals = 0, unlockedSongs = 0, songs = 0, hardRoads = 0;

    // Each record counts for at most 3 stars, 3 crowns and 3 cups, which fits the limits of three
    // per song or hard road that ShowCounts passes on.
    Totals() {
        for (auto* song : SongTable::Instance().ListedAndEventSongs()) {
            const SongRecord record = RecordOf(*song);
            stars += std::min(*record.stars, 3);
            crowns += std::min(*record.crowns, 3);
            cups += std::min(*record.cups, 3);
            medals += record.hasFullCombo;
            unlockedSongs += song->IsUnlocked();
            hardRoads += song->ExistHardLevel == 1;
            ++songs;
        }
    }
};

/// Returns the models of the player's balls: the ball in use, then the others, rarest first.
std::vector<std::string> OwnBalls() {
    std::vector<WeaponData*> own = WeaponTable::Instance().All([](auto& ball) { return ball.IsUnlocked(); });
    // Pairs compare by rank first and by Id on a tie. A ball of rank S gives 0, one of rank A
    // gives 1 and the rest give 2, but the ball in use gives -1 and so comes first whatever its
    // rank.
    std::ranges::sort(own, {}, [](auto* ball) {
        const bool isInUse = ball->Id == PlayerAccount::ballInUse;
        const int rank = isInUse ? -1 : ball->SkinRank == "S" ? 0 : ball->SkinRank == "A" ? 1 : 2;
        return std::pair(rank, ball->Id);
    });
    std::vector<std::string> models;
    for (auto* ball : own) models.push_back(ball->Model());
    return models;
}

const char* IconOf(const BestRuns::Run& run) {
    // The mode counts before the full combo, so a hard run with a full combo still gets the crown.
    return run.mode == SongData::Endless ? "endless"
           : run.mode == SongData::Hard  ? "crown"
           : run.hasFullCombo            ? "medal"
                                         : "";
}

} // namespace

void ProfileCount::Show(int value, int total) {
    valueText->text = std::to_string(value);
    mostText->text = fmt::format("/{}", total);
    sign->colour = value > 0 ? fill->fill.top : Style::Colour("haze");
    // Without the check of total, a count of 0/0 would look complete.
    if (total > 0 && value >= total) mostText->colour = Style::Colour("mint");
    const Motion grow = "fill";
    // An earlier animation would otherwise keep writing to the same ring when Show is called
    // again.
    Tween::KillAll(*fill);
    fill->value = 0;
    // A count of 12/24 fills the ring to 0.5. A total of 0 leaves it empty instead of dividing by
    // zero, and larger values stop at 1.
    Tween::To(*fill, fill->value, total > 0 ? std::min(float(value) / float(total), 1.0f) : 0, grow.time.at(0))
        ->Use(grow.ease);
}

void ProfileWnd::OnOpen() {
    EventLog::Add("show_profile");
    normal->SetActive(!Festival::IsOn());
    festival->SetActive(Festival::IsOn());
    sharedBars |= Return;
    btnShare->onClick = [this] { ShareProfile(); };
    btnName->onClick = [this] { ShowNameField(true); };
    nameField->onDone = [this] { SaveName(); };
    ShowPlayer();
    ShowCounts();
    ShowBalls(OwnBalls());
    ShowBest();
    if (!Switches::Now().LeaderboardFeature) HideBest();
    // The counts are plain numbers, so they don't depend on the language.
    Languages::Changed().Add(*this, [this] {
        ShowPlayer();
        ShowBest();
    });
}

void ProfileWnd::ShowPlayer() {
    nameText->text = Text::Plain(PlayerName::Shown());
    // If the stored first start can't be read, the caption uses today.
    const auto since = Calendar::Read(*PlayerAccount::firstStart).value_or(Calendar::Now());
    caption->text = Localize::Text("on_the_road_since", *PlayerAccount::level, Localize::Day(since));
}

void ProfileWnd::ShowCounts() {
    const Totals totals;
    const auto all = WeaponTable::Instance().Count();
    stars->Show(totals.stars, 3 * totals.songs);
    // Crowns are measured against the songs with a hard road, not against all songs.
    crowns->Show(totals.crowns, 3 * totals.hardRoads);
    cups->Show(totals.cups, 3 * totals.songs);
    medals->Show(totals.medals, totals.songs);
    songs->Show(totals.unlockedSongs, totals.songs);
    balls->Show(int(WeaponTable::Instance().All([](auto& one) { return one.IsUnlocked(); }).size()), all);
}

/// Lets the balls land one after the other, the large one in the middle last. Blocks without a ball stay empty.
void ProfileWnd::ShowBalls(const std::vector<std::string>& models) {
    constexpr float secondsBetween = 0.09f;
    // Only the first ball wears the ornaments, because OwnBalls puts the ball in use there.
    ball[0]->ball->wears = Collection::OrnamentModels();
    for (size_t i = 0; i < ball.size(); ++i) {
        ball[i]->Show(i < models.size() ? models[i] : "");
        if (i >= models.size()) continue;
        ball[i]->ball->object().SetActive(false);
        // With five blocks, the last one waits 0 seconds and the first one 0.36. With only two
        // balls, they land after 0.27 and 0.36 seconds.
        After(secondsBetween * float(ball.size() - 1 - i), [this, i] {
            ball[i]->ball->object().SetActive(true);
            ball[i]->mover->Play();
        });
    }
}

void ProfileWnd::ShowBest() {
    SongList all = SongTable::Instance().ListedAndEventSongs();
    // Imported songs can be among the best runs, while Totals reads only the listed and event
    // songs.
    std::ranges::copy(DIYSongImporter::Songs(), std::back_inserter(all));
    const auto runs = BestRuns::Top(best.size(), all);
    for (size_t i = 0; i < best.size(); ++i) {
        const int place = int(i) + 1;
        // Rows without a run still show their place.
        if (i >= runs.size())
            best[i]->ShowEmpty(place);
        else
            best[i]->Show(place, *runs[i].song, runs[i].day ? Localize::Day(*runs[i].day) : "", runs[i].score,
                          IconOf(runs[i]));
    }
}

/// Hides the best runs and moves the rest of the page down into their place.
void ProfileWnd::HideBest() {
    constexpr float height = 560;
    bestRuns->SetActive(false);
    Rect::Of(*page)->bottom = -height;
}

void ProfileWnd::ShowNameField(bool isShown) {
    nameLine->SetActive(!isShown);
    btnName->SetActive(!isShown);
    nameField->SetActive(isShown);
    if (!isShown) return;
    nameField->text = PlayerName::Shown();
    // With the whole name selected, typing replaces it.
    nameField->SelectAll();
}

/// While the player is typing a name, this only ends the typing.
void ProfileWnd::OnBack() { nameField->object().isActive() ? SaveName() : Close(); }

/// Saves the name when the player touches anything else.
void ProfileWnd::OnFrame() {
    // SaveName deactivates the field, so this happens once per edit. The field needs the focus by
    // the first frame after ShowNameField, or the typing would end at once.
    if (nameField->object().isActive() && !nameField->hasFocus()) SaveName();
}

void ProfileWnd::SaveName() {
    // The field holds the shown name, such as "Player 4172", while 4172 is stored. Saving an
    // untouched field would turn the whole text into the name, and its first word would no longer
    // follow the language.
    if (nameField->text != PlayerName::Shown()) PlayerName::Set(nameField->text);
    ShowNameField(false);
    ShowPlayer();
}

void ProfileWnd::ShareProfile() {
    const Totals totals;
    Share::Invite(Localize::Text("share_profile", totals.stars, totals.crowns));
}

void ProfileWnd::ShowSample() {
    const auto& state = SampleState();
    normal->SetActive(state != "festival");
    festival->SetActive(state == "festival");
    if (state == "new") return;
    nameText->text = "Wilhelmina Wagenmann";
    caption->text = Localize::Text("on_the_road_since", 60, Localize::Day(Calendar::At(2026, 11, 3)));
    ShowBalls({"fox", "prism", "whale", "lantern", "cat"});
    stars->Show(68, 72);
    crowns->Show(31, 72);
    cups->Show(18, 72);
    medals->Show(11, 24);
    songs->Show(24, 24);
    balls->Show(19, 24);
    const BestRuns::Run runs[] = {{.score = 104052940, .mode = SongData::Hard},
                                  {.score = 98765432, .mode = SongData::Endless},
                                  {.score = 97310, .hasFullCombo = true},
                                  {.score = 88150},
                                  {.score = 84900, .hasFullCombo = true}};
    const SongList all = SongTable::Instance().Listed();
    // Takes songs from the end of the list, with the days 28, 23, 18, 13 and 8. The check of
    // all.size() keeps the index from going below zero in a short list, and runs needs an entry
    // for each row.
    for (size_t i = 0; i < best.size() && i < all.size(); ++i)
        best[i]->Show(int(i) + 1, *all[all.size() - 1 - i], Localize::Day(Calendar::At(2026, 12, 28 - 5 * int(i))),
                      runs[i].score, IconOf(runs[i]));
    if (state != "name") return;
    ShowNameField(true);
    // Comes after ShowNameField, which puts the stored name into the field.
    nameField->text = "Wilhelmina Wagenmann";
}
