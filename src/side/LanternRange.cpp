#include "side/LanternRange.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "content/Rewards.h"
#include "content/Songs.h"
#include "core/DebugSettings.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "music/DIYSongImporter.h"
#include "music/HomeMusic.h"
#include "music/Sounds.h"
#include "play/BallBuffs.h"
#include "play/PlayerHand.h"
#include "settings/UpdateWnds.h"
#include "side/LanternWnd.h"
#include "side/LanternWorld.h"
#include "side/SideRoads.h"
#include "ui/HintBoxWnd.h"

REGISTER(LanternRange)

namespace {

constexpr float leadIn = 2, musicFades = 1.2f;
constexpr int hearts = 3;

STORED(int, CurrentGun, "CurrentGun", 0); ///< index of the chosen beam

Global<Ref<LanternRange>> instance;

} // namespace

Ref<LanternRange> LanternRange::Instance() { return *instance; }

const Beam& LanternRange::beam() const { return beams[size_t(CurrentGun) % beams.size()]; }

void LanternRange::OnCreate() {
    *instance = this;
    SceneBase::OnCreate();
    Sounds::Load({SoundNames::lantern, SoundNames::lanternPerfect, SoundNames::star, SoundNames::diamond,
                  SoundNames::miss, SoundNames::revive});
    Messages::LevelRePlay.Add(*this, [this](Replay) {
        if (performance->state == Performance::State::Paused) Play();
    });
    Messages::LevelGameOverDirectly.Add(*this, [this] {
        if (performance->state == Performance::State::Paused) Finish();
    });
}

Routine LanternRange::StartInit() {
    HomeMusic::Stop();
    performance = &object().Add<Performance>();
    world = &SceneObject::New("range", &object())->Add<LanternWorld>();
    world->Build();
    PlayerAccount::ballSide.Follow(*this, [this](int side) { world->figure->isLeft = side == 1; });
    PlayerAccount::ballInUse.Follow(*this, [this](int id) {
        auto* ball = WeaponTable::Instance().GetItem(id);
        const std::string model = ball ? ball->Model() : "pearl";
        world->figure->Wear(model, Collection::Ornaments());
        world->companion->Meet(model);
        hitSounds = ball ? ball->GetHitSounds() : std::vector<std::string>();
        for (const auto& sound : hitSounds) Sounds::Load({sound});
    });

    for (auto* one : SongTable::Instance().Listed())
        if (Songs::IsOpen(*one)) songs.push_back(one);
    for (auto* one : DIYSongImporter::Songs())
        if (DIYSongImporter::FindSound(*one)) songs.push_back(one);
    const int last = Songs::lastPlayed == 0 ? Songs::OfHome() : *Songs::lastPlayed;
    const auto found = std::ranges::find(songs, last, &SongData::SongId);
    song = found != songs.end() ? *found : songs.empty() ? nullptr : songs.front();
    ChooseSong(0);
    LanternWnd::Open();
    co_await Until([this] { return isReady || !reading || IsComing(); });
}

void LanternRange::ChooseSong(int step) {
    if (performance->state != Performance::State::Waiting || songs.empty()) return;
    const auto place = std::ranges::find(songs, song) - songs.begin();
    const auto count = ptrdiff_t(songs.size());
    song = songs[size_t((place + step + count) % count)];
    reading->Stop();
    reading = Run(Read());
}

Routine LanternRange::Read() {
    isReady = false;
    performance->Rewind();
    run.lanterns.clear();
    reader.emplace(*song);
    co_await Until([this] { return reader->IsDone(); });
    notes = reader->Read().notes;
    if (notes.empty()) {
        if (reader->isCutOff())
            NotNetPopWnd::Open();
        else
            HintBoxWnd::Show(Localize::Text("song_failed"));
        co_return;
    }
    performance->Use(reader->clip());
    world->stage->Hear(*song, reader->clip(), notes);
    isReady = true;
    Rehearse();
}

/// Plays the song from its middle while the player chooses, and lets the figure play along by itself.
void LanternRange::Rehearse() {
    const float middle = 0.4f * notes.back().StartTime;
    run.Start(notes, hearts, middle + 1);
    performance->Rehearse(middle);
}

void LanternRange::ChooseBeam(int which) { CurrentGun = which; }

void LanternRange::ChangeHand() { PlayerAccount::ballSide = PlayerAccount::ballSide == 0 ? 1 : 0; }

void LanternRange::Play() {
    if (!isReady || performance->IsPlaying()) return;
    Book();
    isBooked = false;
    Songs::lastPlayed = song->SongId;
    if (world->figure->isDown()) Sounds::Play(SoundNames::revive);
    run.gifts = beam().gifts;
    run.Start(notes, hearts);
    BallBuffs::Apply(run.score, run.widths);
    run.score.RestoreLives(run.score.maxLives + run.score.livesAfterRevive);
    world->Begin(notes);
    performance->Play(-leadIn);
}

void LanternRange::OnFrame() {
    if (!world) return;
    const float now = performance->now();
    if (performance->state == Performance::State::Waiting && isReady) {
        run.Find(Time::delta);
        while (const auto answer = run.Next(now)) world->ShowAnswer(run, *answer);
        if (run.IsOver(now)) Rehearse();
    }
    if (performance->IsPlaying()) {
        DebugSettings::steersItself ? run.Find(Time::delta) : SteerByHand(run);
        while (const auto answer = run.Next(now)) Answer(*answer);
        if (run.IsOver(now)) Finish();
    } else {
        run.steering.Release();
    }
    world->figure->listens = performance->state == Performance::State::Waiting;
    world->Show(run, beam(), now);
}

/// Plays the landing sound of the player's ball, with a soft lamp sound below it.
void LanternRange::Sound(const LanternRun::Answer& answer) const {
    constexpr float underMusic = 0.3f, underBall = 0.15f, moments = 0.12f;
    if (answer.grade == ScoreGrade::None) return Sounds::Play(SoundNames::miss);
    const Lantern& lantern = run.lanterns[size_t(answer.lantern)];
    const bool isPerfect = answer.grade != ScoreGrade::GOOD, hasBall = hitSounds.size() == 2;
    const auto lamp = isPerfect ? SoundNames::lanternPerfect : SoundNames::lantern;
    if (answer.isMoment) return Sounds::PlayLanding(lamp, moments * lantern.Loudness(performance->now()));
    if (hasBall) Sounds::PlayLanding(hitSounds[isPerfect], underMusic * lantern.volume);
    Sounds::PlayLanding(lamp, (hasBall ? underBall : underMusic) * lantern.volume);
    if (answer.celebrates) Sounds::PlayLanding(SoundNames::star);
    if (lantern.carries == NoteType::Diamond) Sounds::PlayLanding(SoundNames::diamond);
}

void LanternRange::Answer(const LanternRun::Answer& answer) {
    const Lantern& lantern = run.lanterns[size_t(answer.lantern)];
    const float now = performance->now();
    Sound(answer);
    const bool isFelt = answer.grade != ScoreGrade::None && (!answer.isMoment || lantern.isGreat());
    if (const int shakes = isFelt ? vibration.For(lantern.isSmall, answer.isMoment, now) : 0;
        shakes > 0 && Settings::vibrates)
        Device::Vibrate(shakes);
    world->ShowAnswer(run, answer);
    Answered(answer);
}

/// Saves the best score and pays the diamonds. Each run counts once, however it ends.
void LanternRange::Book() {
    if (std::exchange(isBooked, true)) return;
    SideRoads::mostPoints = std::max(*SideRoads::mostPoints, run.score.total);
    Rewards::Give({Reward::Diamonds, run.score.WithBuff(run.score.diamonds)});
}

void LanternRange::OnDestroy() {
    Book();
    reader.reset();
}

void LanternRange::Finish() {
    constexpr float lastOneRises = 0.8f;
    performance->End(musicFades);
    const int before = SideRoads::mostPoints;
    Book();
    After(lastOneRises, [=, this] {
        if (run.score.total > before) Sounds::Play(SoundNames::best);
        LanternWnd::Instance()->ShowEnd(run.score, before);
    });
}
