#pragma once
#include "engine/base/Living.h"
#include "engine/sound/Clip.h"

#include <array>

/// How much light a song gives at each of its moments.
///
///     SongLight song;           // a member of the world that it lights
///     song.Listen(*this, clip);
///     scenery->heard = song.At(clock);
class SongLight {
public:
    static constexpr size_t octaves = 8;

    /// All of it from 0, in silence and in quiet passages, to 1 at the song's strongest.
    struct Moment {
        float beat = 0;                     ///< strikes with the bass and is gone within a beat
        float held = 0;                     ///< swells with long tones and sinks slowly
        std::array<float, octaves> tones{}; ///< how loud each octave is, from the bass upwards

        /// Anywhere between the lowest octave at 0 and the highest at 1.
        float ToneAt(float share) const;
    };

    SongLight() = default;
    explicit SongLight(const Clip& song); ///< takes a tenth of a second

    /// The same beside the game; dark until then, and with few effects always. This is a part of `owner`.
    void Listen(const Living& owner, const std::shared_ptr<const Clip>& song);

    /// Nothing before the beginning and after the end.
    Moment At(float seconds) const;

private:
    std::vector<Moment> moments;
};
