#pragma once
#include "core/Singletons.h"
#include "core/Values.h"
#include "engine/sound/Recordings.h"
#include "engine/sound/Source.h"

#include <array>

/// Plays the music of the menus and fades from one song into the next. During a level, `Performance` plays the song.
///
///     AudioManager::Instance().PlayMusic("slow-ferry");
class AudioManager final : public ComponentSingleton<AudioManager> {
public:
    /// Plays a file, or one of the game's songs by its name, as soon as it is loaded. If the song is already playing,
    /// jumps to `startTime`.
    void PlayMusic(std::string_view name, bool loops = true, double startTime = 0, float fadeSeconds = 0.5f);
    void StopMusic();
    void FadeOutMusic(float seconds = 0.5f);
    double GetMusicTime() { return AudibleSource().time; } ///< not used yet
    /// See `Source::Spectrum`.
    bool GetSpectrumData(std::span<float, 128> strengths) { return AudibleSource().Spectrum(strengths); }

    /// Makes `GetMusicTime` and `GetSpectrumData` follow a level's own song for as long as `owner` lives.
    void Follow(const Ref<Component>& owner, const Source& source);

    int previewId = -1; ///< id of the song whose preview is playing, or -1

protected:
    void OnFrame() override;

private:
    /// Plays one song. There are two of these, so that songs can fade into each other.
    struct Player {
        Source source;
        float strength = 0, target = 0; ///< volume now and at the end of the fade, 0 to 1
        float fadeSeconds = 0.5f;
        bool startsSlowly = false; ///< fades in slowly, because nothing was playing before

        bool isFadingIn() const { return strength < target; }
        float volume() const { return startsSlowly ? strength * strength * strength : strength; }
    };
    Player& currentPlayer() { return players[current]; }
    const Source& AudibleSource() { return sourceOwner ? *levelSource : currentPlayer().source; }
    void StartLoaded();

    Ref<Component> sourceOwner;
    const Source* levelSource = nullptr;
    std::array<Player, 2> players;
    size_t current = 0;

    std::shared_ptr<const SongLoad> loading;
    bool isLooping = false;
    double startSeconds = 0;
    float fadeInSeconds = 0.5f;
};
