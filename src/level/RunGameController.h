#pragma once
#include "level/LevelRun.h"
#include "world/blockBody.h"

/// Shows the road of a run: blocks appear ahead of the ball, answer its landings, and go back to the pool behind it.
class RunGameController final : public Component {
public:
    void Build(const Ref<ColorController>& colours);
    /// Takes all blocks away, for a new start.
    void Clear();
    void Show(const LevelRun& run, float clock);
    void Land(const Landing& landing);

private:
    struct Laid {
        int point;
        Ref<blockBody> block;
    };
    Ref<blockBody> Lay(const NotePoint& point);

    std::unique_ptr<BlockLooks> looks;
    std::array<Ref<SceneObject>, 9> originals;
    std::vector<Laid> laid;
    int next = 0; ///< the first point that has no block yet
};
