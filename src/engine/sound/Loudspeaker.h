#pragma once
#include <SDL2/SDL_audio.h>

#include <chrono>
#include <future>
#include <string>

/// The sound card. If it is lost, because the sound server restarts or somebody unplugs it, the game continues and
/// opens it again as soon as possible.
class Loudspeaker {
public:
    static constexpr int framesPerRequest = 1024; ///< with fewer, the sound would stutter on a busy computer

    explicit Loudspeaker(SDL_AudioCallback onRequest) : callback(onRequest) {}
    ~Loudspeaker();

    /// Opens the sound card if it isn't open yet or was lost. Returns true once it is playing. Called every frame.
    bool KeepPlaying();

private:
    SDL_AudioDeviceID Open();

    const SDL_AudioCallback callback;
    SDL_AudioDeviceID device = 0;
    std::future<SDL_AudioDeviceID> opening;
    std::chrono::steady_clock::time_point nextTry;
    std::string driver; ///< the driver that last opened the card; empty at first
    bool hasWarned = false;
};
