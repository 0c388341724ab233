#pragma once
#include "engine/object/Component.h"
#include "music/RhythmEventProvider.h"

class Clip;

/// Shows the rhythm of a level's song while it plays: its tempo, one to four `|` for the current quarter of the beat,
/// and a `*` after a bass note. Nothing appears until the song has been analysed. The bars above the text swell with
/// accents.
class RhythmView final : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Analyse(const std::shared_ptr<const Clip>& clip);

    std::shared_ptr<const Clip> analysedClip;
    SongAnalysis song;
    RhythmEventProvider rhythm;
    float lastSeconds = 0; ///< the song's clock in the previous frame
    bool hasBass = false;
};
