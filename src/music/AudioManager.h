#pragma once
#include "core/Singletons.h"
#include "core/Values.h"
#include "engine/sound/Recordings.h"
#include "engine/sound/Source.h"

#include <array>

/// Plays the music of the screens, one song fading into the next. A level's song belongs to the
/// level, which binds it to its clock.
///
///     AudioManager::Instance().PlayMusic("slow-ferry");
class AudioManager final : public ComponentSingleton<AudioManager> {
public:
    /// A song of the game by its name, or a file. It begins as soon as it is loaded; the same one jumps to that time.
    void PlayMusic(std::string_view name, bool loop = true, double startTime = 0, float fadeSeconds = 0.5f);
    void StopMusic();
    void FadeOutMusic(float seconds = 0.5f);
    double GetMusicTime() { return Heard().time; }
    /// See Source::Spectrum.
    bool GetSpectrumData(std::span<float, 128> strengths) { return Heard().Spectrum(strengths); }

    /// A level plays its song itself. As long as the owner lives, time and spectrum are those of its source.
    void Lend(const Ref<Component>& owner, const Source& source);

    int mAuditionId = -1; ///< the song whose preview plays

protected:
    void OnFrame() override;

private:
    /// One of the two that music changes between.
    struct Deck {
        Source source;
        float strength = 0, aim = 0;
        float fadeSeconds = 0.5f;
        bool softly = false; ///< out of silence music comes slowly at first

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
    float rises = 0.5f; ///< seconds
};
