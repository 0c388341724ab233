#pragma once
#include "engine/object/Component.h"
#include "music/RhythmEventProvider.h"

class Clip;

/// Writes what is heard in the song of a level while it plays: its tempo, each quarter of its beats, and a star for
/// each stroke of the bass. The song is listened to first, which takes a moment.
class RhythmView final : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Listen(const std::shared_ptr<const Clip>& clip);

    std::shared_ptr<const Clip> heard;
    SongAnalysis song;
    RhythmEventProvider rhythm;
    float last = 0; ///< on the song's clock
    bool hasBass = false;
};
