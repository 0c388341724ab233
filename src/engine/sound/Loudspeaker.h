#pragma once
#include <SDL2/SDL_audio.h>

#include <chrono>
#include <future>
#include <string>

/// The computer's own sound. When it is lost, to a sound server that starts anew or a plug that is pulled, it comes
/// back as soon as there is one again, and the game goes on meanwhile.
class Loudspeaker {
public:
    static constexpr int portion = 1024; ///< samples that it asks for at once: fewer leave holes on a busy computer

    explicit Loudspeaker(SDL_AudioCallback onAsked) : callback(onAsked) {}
    ~Loudspeaker();

    /// Whether it asks for sound now. Asked before each picture.
    bool Plays();

private:
    SDL_AudioDeviceID Open();

    const SDL_AudioCallback callback;
    SDL_AudioDeviceID device = 0;
    std::future<SDL_AudioDeviceID> opening;
    std::chrono::steady_clock::time_point nextTry;
    std::string driver; ///< that has played
    bool told = false;
};
