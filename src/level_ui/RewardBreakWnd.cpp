#include "level_ui/RewardBreakWnd.h"

#include "content/Localize.h"
#include "content/SpriteManager.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "home/TryPlaySong.h"
#include "music/AudioManager.h"
#include "music/HomeMusic.h"

REGISTER(RewardBreakWnd)

namespace {

constexpr float length = 5;         // seconds
constexpr float coverGrows = 0.08f; // until the end

Global<RandomTurns> songTurns, ballTurns; // who watches often sees something else each time

/// One that the player has never played, if there is any. Those that are open come first.
const SongData* SomeSong() {
    auto& table = SongTable::Instance();
    auto songs = table.OpenNeverPlayed(8);
    if (songs.empty()) songs = table.Listed();
    const auto wasPlayed = [](const SongData* song) { return song->PlayGameNum() > 0; };
    if (!std::ranges::all_of(songs, wasPlayed)) std::erase_if(songs, wasPlayed);
    return songs.empty() ? nullptr : songs[songTurns->Next(songs.size())];
}

/// One that is still to be won.
const WeaponData* SomeBall() {
    std::vector<const WeaponData*> balls;
    for (auto& ball : WeaponTable::Instance().GetAllItem())
        if (!ball.IsUnlock() && !ball.isQuestionMark()) balls.push_back(&ball);
    return balls.empty() ? nullptr : balls[ballTurns->Next(balls.size())];
}

} // namespace

void RewardBreakWnd::OnOpen() {
    CanvasLayer = UILayer::Guide;
    CloseByClickBackground = false;
    btnClose->onClick = [this] { End(false); };
    TryPlaySong::Instance().End(); // it would take the music back in the middle of the break
}

void RewardBreakWnd::OnValue(const std::shared_ptr<Video::Request>& asked) {
    request = asked;
    rewardIn->object().parent()->SetActive(asked->type != RewardAdType::ShowInts); // that one gives nothing
    Begin();
}

void RewardBreakWnd::Begin() {
    left = length;
    const auto* weapon = Random::Index(2) == 0 ? SomeBall() : nullptr;
    if (weapon)
        Show(*weapon);
    else if (auto* song = SomeSong())
        Show(*song);
}

void RewardBreakWnd::Show(const SongData& song) {
    cover->SetActive(true);
    ball->object().SetActive(false);
    heading->text = "@break_song";
    coverPicture->sprite = SpriteManager::GetCover(song.Cover);
    title->text = song.Name;
    info->text = song.Author;

    hadBackMusic = HomeMusic::isOn;
    playsPreview = true;
    AudioManager::Instance().PlayMusic(song.File, true, song.TryStart);
}

void RewardBreakWnd::Show(const WeaponData& weapon) {
    cover->SetActive(false);
    ball->object().SetActive(true);
    heading->text = "@break_ball";
    constexpr float scale = 290, highest = 1.1f; // below the heading
    ball->ball = weapon.Model();
    ball->object().scale = vec3(scale * std::min(1.0f, highest / BallLook::Named(weapon.Model())->reach.y));
    title->text = Localize::Name(weapon.Name);
    info->text = Localize::Name("info_" + weapon.Info);
}

void RewardBreakWnd::OnFrame() {
    left -= Time::delta;
    if (left <= 0) return End(true);
    countdownFill->value = left / length;
    rewardIn->text = Localize::Name("video_reward_in", int(std::ceil(left)));
    coverPicture->object().scale = vec3(1 + coverGrows * (1 - left / length));
}

void RewardBreakWnd::End(bool watched) {
    auto asked = std::exchange(request, nullptr);
    Close();
    if (!asked) return;
    if (watched)
        asked->Reward();
    else
        asked->Fail("video_closed");
}

void RewardBreakWnd::OnClose() {
    if (!playsPreview) return;
    if (hadBackMusic)
        HomeMusic::Play();
    else
        AudioManager::Instance().StopMusic();
}

void RewardBreakWnd::OnReturnClick() { End(false); }

void RewardBreakWnd::ShowSample() {
    left = length;
    if (auto* song = SomeSong()) Show(*song);
}
