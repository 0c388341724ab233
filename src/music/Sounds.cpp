#include "music/Sounds.h"

#include "core/Settings.h"
#include "engine/base/Log.h"
#include "engine/sound/AudioFile.h"
#include "engine/sound/Mixer.h"
#include "engine/store/Files.h"

#include <map>

namespace {

Global<std::map<std::string, std::shared_ptr<const Clip>, std::less<>>> sounds;

std::shared_ptr<const Clip> SoundOf(std::string_view name) {
    if (name.empty()) return nullptr;
    if (const auto found = sounds->find(name); found != sounds->end()) return found->second;
    auto read = AudioFile::Read(Files::Assets(fmt::format("sounds/{}.flac", name)));
    if (!read.clip) Log::Warning("Sound {}: {}", name, read.error);
    return sounds->emplace(name, read.clip).first->second;
}

} // namespace

void Sounds::Play(std::string_view name, float volume) { PlayHigher(name, 0, volume); }

void Sounds::PlayHigher(std::string_view name, float halfTones, float volume) {
    if (!Settings::soundOn) return;
    if (auto sound = SoundOf(name)) Mixer::PlayOnce(sound, volume * Settings::soundVolume, std::exp2(halfTones / 12));
}

void Sounds::PlayLanding(std::string_view name, float volume) {
    if (Settings::landingsOn) Play(name, volume);
}

void Sounds::Load(std::initializer_list<std::string_view> names) {
    for (const auto name : names) SoundOf(name);
}
