#pragma once
#include "engine/base/Living.h"
#include "engine/sound/Clip.h"

#include <array>

/// Works out how the light of a world follows a song.
///
///     SongLight song;           // a member of the world that it lights
///     song.Listen(*this, clip);
///     scenery->songLight = song.At(clock);
class SongLight {
public:
    static constexpr size_t octaves = 8;

    /// All values are between 0 (silence and quiet passages) and 1 (the loudest parts of the song).
    struct Moment {
        float beat = 0;                     ///< jumps up with the bass and fades within a beat
        float held = 0;                     ///< rises with long notes and sinks slowly
        std::array<float, octaves> tones{}; ///< how loud each octave is, from the bass upwards

        /// Returns how loud the song is at a pitch from 0 (lowest octave) to 1 (highest octave).
        float ToneAt(float pitch) const;
    };

    SongLight() = default;
    explicit SongLight(const Clip& song); ///< takes about 0.1 seconds

    /// Works out the light in the background. `At` returns zeros until that is done, or always if the player wants few
    /// effects. The `SongLight` must be a member of `owner`.
    void Listen(const Living& owner, const std::shared_ptr<const Clip>& song);

    /// Returns zeros before the start and after the end of the song.
    Moment At(float seconds) const;

private:
    std::vector<Moment> moments;
    const Clip* wanted = nullptr; ///< the song of the last call of `Listen`
};
