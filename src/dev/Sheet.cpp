/*
 * Fills a sample window with shop cards and song rows in many states. ShowSample first sets the
 * account's level and diamonds, then makes the container for the requested state visible, and
 * fills cards and songs whichever one is showing. The songs are altered copies of table entries
 * with IDs of their own, which the window keeps. Sample values go into the real account and
 * records, so saving has to be stopped before this window is shown.
 */
#include "content/Collection.h"
#include "content/DailySongs.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "engine/object/Register.h"
#include "engine/ui/Button.h"
#include "flow/UISongItem.h"
#include "home/UIInsertItem.h"
#include "shop/EquipCard.h"
#include "ui/WindowBase.h"
#include "world/ShopModels.h"

#include <fmt/format.h>

#include <algorithm>

/// Shows cards and rows in all their states: `--window Sheet:songs`, `Sheet:cards` or `Sheet:runs`.
class Sheet final : public WindowBase<Sheet> {
public:
    Ref<SceneObject> songs, cards, runs;
    FIELDS(songs, cards, runs)

protected:
    void ShowSample() override {
        PlayerAccount::level = 12;
        PlayerAccount::diamonds = 1240;
        const auto& state = SampleState();
        runs->SetActive(state == "runs");
        songs->SetActive(state == "songs");
        // An empty state shows the cards; an unknown one leaves all three containers hidden.
        cards->SetActive(state.empty() || state == "cards");
        ShowCards();
        ShowSongs();
    }

private:
    void ShowCards() {
        const auto add = [&](Reward::Kind kind, int id, Way way, auto change) {
            auto piece = Collection::PieceOf({.kind = kind, .id = id});
            // Both flags are true for InUse and Improve and false for the rest. Because change
            // runs afterwards, lent can make a piece that is in use count as not owned.
            piece.isOwned = piece.isUsed = way == Way::InUse || way == Way::Improve;
            change(piece);
            if (kind == Reward::Ornament)
                Create<UIShopSkinItem>(cards)->Show(piece, way);
            else
                Create<UIEquItem>(cards)->Show(piece, way);
        };
        const auto unchanged = [](auto&) {};
        const auto lent = [](auto& piece) {
            piece.isOwned = false;
            // Gives 359999 seconds, which is 99:59:59, the longest time with two-digit hours.
            piece.loanLeft = std::chrono::seconds(99 * 3600 + 59 * 60 + 59);
        };
        using enum Reward::Kind;
        add(Ball, 4006, Way::Use, unchanged);
        add(Ball, 4009, Way::Improve, unchanged);
        add(Ball, 4002, Way::InUse, unchanged);
        add(Ball, 4027, Way::Buy, unchanged);
        add(Ball, 4017, Way::Watch, unchanged);
        add(Ball, 4011, Way::Borrow, [](auto& piece) { piece.videosWatched = 1; });
        add(Ball, 4026, Way::BuyOrBorrow, unchanged);
        add(Ball, 4004, Way::Take, unchanged);
        add(Ball, 4032, Way::Wait, unchanged);
        add(Ball, 4010, Way::Unknown, unchanged);
        add(Ball, 4011, Way::InUse, lent);
        add(Ball, 4035, Way::Festival, unchanged);
        add(Ball, 4014, Way::Buy, unchanged);
        add(Ball, 4008, Way::Use, lent);
        add(Ornament, 8962, Way::InUse, unchanged);
        add(Ornament, 8962, Way::BuyOrBorrow, unchanged);
        add(Blocks, 5004, Way::InUse, unchanged);
        add(Blocks, BlockTable::Instance().FirstForDiamonds()->Id, Way::Buy, unchanged);
    }
    void ShowSongs() {
        auto& table = SongTable::Instance();
        const auto add = [&](int id, auto change, bool headsList = false) {
            // Copies the entry, so that changes stay out of SongTable. The ID must be in the
            // table, because the result of Find is dereferenced at once.
            auto& song = copies.emplace_back(std::make_unique<SongData>(*table.Find(id)));
            // The new copy is already counted, so the IDs run from 6001 to 6011. The ID must be
            // set before change runs, which may write to the song's record.
            song->SongId = 6000 + int(copies.size()); // a number of its own, so that each copy has its own saved values
            song->New = song->RightUpTag = 0;
            song->hasDot = false;
            change(*song);
            Create<UISongItem>(songs)->Show(*song, headsList);
        };
        // Derives the record from the stars: 2 stars give 2 plays and 220 diamonds.
        const auto played = [](SongData& song, int stars) {
            song.SetUnlocked();
            const SongRecord record = RecordOf(song);
            record.stars = stars;
            record.timesPlayed = stars;
            record.diamonds = 110 * stars;
        };
        add(1007, [&](SongData& song) { played(song, 2); });
        add(1003, [&](SongData& song) {
            played(song, 3);
            const SongRecord record = RecordOf(song);
            record.crowns = 3;
            record.hasFullCombo = true;
            record.isFavourite = true;
        });
        add(1002, [](SongData& song) {
            song.SetUnlocked();
            song.hasDot = true;
            song.New = 1;
        });
        add(1006, [](SongData& song) {
            // Makes this copy, numbered 6004, the first daily song, drawn just now.
            DailySongs::drawnAt = Calendar::Now();
            DailySongs::firstSong = song.SongId;
        });
        add(1004, [](SongData& song) { song.RightUpTag = 1; });
        for (int id : {1010, 1006, 1009, 1011, 1012}) add(id, [](auto&) {});
        add(1011, [](SongData& song) { song.New = 1; }, true);
        Create<UIInsertItem>(songs)->Show(*WeaponTable::Instance().Find(4009));
        Create<UIInsertItem>(songs)->Show(*WeaponTable::Instance().Find(4004));
    }

    // Held by pointer, so a song's address stays valid when later copies make the vector grow.
    std::vector<std::unique_ptr<SongData>> copies;
};
REGISTER(Sheet)
