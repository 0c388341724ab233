/*
 * Chooses a ball or a song each time it is enabled and fills the same texts for either. OnCreate
 * must have stored the ball's template scale before a ball is shown. shownSong tells callers which
 * of the two is on display.
 */
#include "ui/Teaser.h"

#include "content/Covers.h"
#include "content/Localize.h"
#include "data/SongRecord.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"

REGISTER(Teaser)

namespace {

// Shared by all teasers, so the turns go on from one to the next.
Global<RandomTurns> songTurns, ballTurns;

/// Returns a song to advertise. Prefers songs that the player has never played, unlocked ones first.
const SongData* PickSong() {
    auto& table = SongTable::Instance();
    auto songs = table.UnlockedUnplayed(8);
    if (songs.empty()) songs = table.Listed();
    const auto wasPlayed = [](const SongData* song) { return RecordOf(*song).timesPlayed > 0; };
    // Played songs are removed only if at least one unplayed song remains, so this step never
    // empties the list.
    if (!std::ranges::all_of(songs, wasPlayed)) std::erase_if(songs, wasPlayed);
    return songs.empty() ? nullptr : songs[songTurns->Next(songs.size())];
}

/// Returns a ball that the player doesn't own yet, or nullptr.
const WeaponData* PickBall() {
    const auto balls = WeaponTable::Instance().All([](auto& ball) { return !ball.IsUnlocked() && !ball.IsHidden(); });
    return balls.empty() ? nullptr : balls[ballTurns->Next(balls.size())];
}

} // namespace

void Teaser::OnCreate() { ballScale = ball->object().scale.x; }

void Teaser::OnEnable() {
    // Tries a ball about half of the time. Without a suitable ball it falls back to a song, and
    // without a song either, the former content stays.
    const auto* weapon = Random::Index(2) == 0 ? PickBall() : nullptr;
    if (weapon)
        Show(*weapon);
    else if (const auto* song = PickSong())
        Show(*song);
}

void Teaser::Show(const SongData& song) {
    shownSong = &song;
    cover->SetActive(true);
    ball->object().SetActive(false);
    heading->text = "@break_song";
    coverPicture->sprite = Covers::Get(song.Cover);
    title->text = song.Name;
    info->text = song.Author;
}

void Teaser::Show(const WeaponData& weapon) {
    shownSong = nullptr;
    cover->SetActive(false);
    ball->object().SetActive(true);
    heading->text = "@break_ball";
    ball->ball = weapon.Model();
    constexpr float maxHeight = 1.1f; // taller balls would cover the heading
    // Starts from the stored scale, since scaling the current one would shrink the ball further
    // with each showing. A reach.y of 1.375 gives a factor of 0.8, and balls up to 1.1 keep their
    // full scale.
    ball->object().scale = vec3(ballScale * std::min(1.0f, maxHeight / BallLook::Named(weapon.Model())->reach.y));
    title->text = Localize::Text(weapon.Name);
    info->text = Localize::Text("info_" + weapon.Info);
}
