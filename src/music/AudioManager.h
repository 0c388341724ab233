#pragma once
#include "core/Singletons.h"
#include "core/Values.h"
#include "engine/sound/Recordings.h"
#include "engine/sound/Source.h"

#include <array>

/// Plays the music of the menus and fades from one song into the next. Levels play their own song, in step with their
/// clock.
///
///     AudioManager::Instance().PlayMusic("slow-ferry");
class AudioManager final : public ComponentSingleton<AudioManager> {
public:
    /// Takes the name of one of the game's songs, or a file. The song starts as soon as it is loaded. If it is already
    /// playing, it jumps to `startTime`.
    void PlayMusic(std::string_view name, bool loop = true, double startTime = 0, float fadeSeconds = 0.5f);
    void StopMusic();
    void FadeOutMusic(float seconds = 0.5f);
    double GetMusicTime() { return Heard().time; }
    /// See `Source::Spectrum`.
    bool GetSpectrumData(std::span<float, 128> strengths) { return Heard().Spectrum(strengths); }

    /// Makes `GetMusicTime` and `GetSpectrumData` follow a level's own song for as long as `owner` lives.
    void Lend(const Ref<Component>& owner, const Source& source);

    int mAuditionId = -1; ///< id of the song whose preview is playing, or -1

protected:
    void OnFrame() override;

private:
    /// One of two players, so that songs can fade into each other.
    struct Deck {
        Source source;
        float strength = 0, aim = 0;
        float fadeSeconds = 0.5f;
        bool softly = false; ///< fades in slowly, because nothing was playing before

        bool rises() const { return strength < aim; }
        float volume() const { return softly ? strength * strength * strength : strength; }
    };
    Deck& now() { return decks[current]; }
    const Source& Heard() { return lender ? *lent : now().source; }
    void Begin();

    Ref<Component> lender;
    const Source* lent = nullptr;
    std::array<Deck, 2> decks;
    size_t current = 0;

    std::shared_ptr<const SongLoad> awaited;
    bool loops = false;
    double from = 0;
    float rises = 0.5f; ///< seconds of the fade-in
};
