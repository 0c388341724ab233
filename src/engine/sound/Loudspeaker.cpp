#include "engine/sound/Loudspeaker.h"

#include "engine/base/Log.h"
#include "engine/sound/Sound.h"

#include <pulse/error.h>
#include <pulse/simple.h>

#include <csignal>
#include <cstdlib>
#include <unistd.h>
#include <utility>

using namespace std::chrono_literals;

/// Closes the sound card. If that hangs, ends the program after five seconds.
Loudspeaker::~Loudspeaker() {
    constexpr unsigned timeoutSeconds = 5;
    std::signal(SIGALRM, [](int) { std::_Exit(0); });
    alarm(timeoutSeconds);
    if (opening.valid()) opening.wait();
    SDL_AudioQuit();
    alarm(0);
}

bool Loudspeaker::KeepPlaying() {
    if (device && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) return true;
    if (opening.valid()) {
        if (opening.wait_for(0s) != std::future_status::ready) return false;
        device = opening.get();
        if (device) SDL_PauseAudioDevice(device, 0);
        return device;
    }
    if (device) {
        SDL_PauseAudioDevice(device, 1); // a lost device would keep requesting sound
        Log::Info("The sound card was lost");
        device = 0;
    }
    if (const auto now = std::chrono::steady_clock::now(); now >= nextTry) {
        nextTry = now + 1s;
        opening = std::async(std::launch::async, [this] { return Open(); });
    }
    return false;
}

/// Returns true if a PulseAudio server is running but has no output device. SDL_AudioInit crashes with such a server.
static bool HasServerWithoutOutput() {
    constexpr pa_sample_spec format{.format = PA_SAMPLE_FLOAT32NE, .rate = Sound::rate, .channels = 2};
    int error = 0;
    pa_simple* stream =
        pa_simple_new(nullptr, "Songroad", PA_STREAM_PLAYBACK, nullptr, "Songroad", &format, nullptr, nullptr, &error);
    if (stream) pa_simple_free(stream);
    return error == PA_ERR_NOENTITY;
}

/// Opens the sound card. This can take seconds, for example while a sound server starts.
SDL_AudioDeviceID Loudspeaker::Open() {
    const SDL_AudioSpec wanted{.freq = Sound::rate,
                               .format = AUDIO_F32SYS,
                               .channels = 2,
                               .silence = 0,
                               .samples = framesPerRequest,
                               .padding = 0,
                               .size = 0,
                               .callback = callback,
                               .userdata = nullptr};
    const char* chosen = std::getenv("SDL_AUDIODRIVER");
    const std::string next = !driver.empty() ? driver : chosen ? chosen : "";
    const bool isSilent = (next.empty() || next == "pulseaudio") && HasServerWithoutOutput();
    if (isSilent) SDL_SetError("the sound server has no output");
    // Keeps the same driver. Another one might take the card away from a sound server that is restarting.
    const bool hasDriver = !isSilent && SDL_AudioInit(driver.empty() ? nullptr : driver.c_str()) == 0;
    // Some drivers print an error whenever there is nothing to open, so try again only once there is a device.
    const bool isWorthIt = hasDriver && (!hasWarned || SDL_GetNumAudioDevices(0) > 0);
    const auto opened = isWorthIt ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
    if (opened) {
        driver = SDL_GetCurrentAudioDriver();
        Log::Info("Sound driver: {}", driver);
    } else if (!std::exchange(hasWarned, true)) {
        Log::Warning("The game has no sound: {}", SDL_GetError());
    }
    return opened;
}
