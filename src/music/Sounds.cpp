/*
 * Plays short sounds by name and keeps their clips in memory after the first use. Play and Load
 * both get them through TakesOf, so loading a name early spares Play the file access. PlayLanding
 * only works out pitch and delay from the current song and leaves the rest to Play.
 */
#include "music/Sounds.h"

#include "core/Settings.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/sound/AudioFile.h"
#include "engine/sound/Mixer.h"
#include "engine/store/Files.h"
#include "music/Performance.h"

#include <map>

namespace {

using Takes = std::vector<std::shared_ptr<const Clip>>;
Global<std::map<std::string, Takes, std::less<>>> sounds;

Takes Read(std::string_view name) {
    Takes takes;
    const auto read = [&](const Files::Path& file) {
        auto sound = AudioFile::Read(file);
        if (!sound.clip) return Log::Warning("Sound {}: {}", name, sound.error);
        takes.push_back(std::move(sound.clip));
    };
    const auto take = [&](int number) { return Files::Assets(fmt::format("sounds/{}-{}.flac", name, number)); };
    // Stops at the first missing number, so takes must be numbered from 1 without gaps.
    for (int number = 1; Files::Exists(take(number)); ++number) read(take(number));
    if (takes.empty()) read(Files::Assets(fmt::format("sounds/{}.flac", name)));
    return takes;
}

// A name without readable files is stored too, with an empty list, so its files aren't tried
// again. The reference stays valid when other sounds are added, because a map doesn't move its
// entries.
const Takes& TakesOf(std::string_view name) {
    const auto found = sounds->find(name);
    return found != sounds->end() ? found->second : sounds->emplace(name, Read(name)).first->second;
}

} // namespace

void Sounds::Play(std::string_view name, float volume, float semitones, double delay) {
    if (!Settings::isSoundOn || name.empty()) return;
    const auto& takes = TakesOf(name);
    if (takes.empty()) return;
    Mixer::PlayOnce(takes[Random::Index(takes.size())], volume * Settings::soundVolume, std::exp2(semitones / 12),
                    delay);
}

void Sounds::PlayLanding(std::string_view name, double noteTime, float volume, float semitones) {
    if (!Settings::areLandingSoundsOn) return;
    const auto song = Performance::Instance();
    if (!song) return Play(name, volume, semitones);
    // At double speed this adds 12 semitones, which Play turns back into a factor of 2.
    Play(name, volume, semitones + float(12 * std::log2(song->clock.speed)), song->SecondsUntilSound(noteTime));
}

void Sounds::Load(std::initializer_list<std::string_view> names) {
    for (const auto name : names)
        if (!name.empty()) TakesOf(name);
}
