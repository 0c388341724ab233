#pragma once
#include "engine/render/Renderer.h"
#include "level/LevelRun.h"
#include "world/BallLook.h"
#include "world/BlockBody.h"
#include "world/RoadItems.h"
#include "world/SchemeDrawing.h"

/// Draws the road of a run. Blocks appear ahead of the ball, react to its landings and disappear behind it.
class RoadView final : public Renderer {
public:
    double time = 0; ///< seconds, not counting pauses

    void Build(const Ref<ColourSchemes>& colours, const RoadItems& items);
    /// Changes the look of all blocks, including those already on the road.
    void UseBlocks(BlockSet blocks);
    void Clear();
    /// Call this when the run has started its next round. The blocks of the previous round stay until they are out of
    /// sight.
    void NextRound();
    /// Adds new blocks ahead of the ball and moves those already on the road. Call this every frame.
    void Show(const LevelRun& run, float clock);
    void ShowLanding(const LevelRun& run, const Landing& landing);
    /// Removes everything but the diamonds from the block that the ball was revived on. Returns true if it had a star,
    /// crown or cup.
    bool ClearRevivedBlock(const LevelRun& run);

    /// Replaces the block below the ball, which may have faded. Call this before the ball takes off again.
    void PutBack(const LevelRun& run);

    /// Returns the top of the block below a place, or nullopt.
    std::optional<BlockTop> TopBelow(vec3 place) const;

    /// The first and last point of a rail.
    struct Rail {
        int head, tail;
    };
    static Rail RailOf(const LevelRun& run, int point);

    /// Returns the ball that players can pick up at this point, or nullptr.
    static std::shared_ptr<const BallLook> BallOn(const NotePoint& point);

    void Append(DrawList& list, const View& view) override;

private:
    /// A block with its items. Points with traps or a spiral have several blocks.
    struct Laid : BlockBody {
        int point = 0;              ///< -1 for blocks before the first point and from the previous round
        int spiral = -1, trap = -1; ///< index within the spiral or among the traps of its point, or -1
        LevelRun::Marks marks{};
        char number[4] = "";   ///< number of the round that starts here
        unsigned diamonds = 0; ///< one bit for each diamond that hasn't been collected
        std::shared_ptr<const BallLook> ball;
        bool isCarrier = false;
        bool hasSnow = false; ///< its star has a cap of snow
        bool startsShower = false;

        /// Removes the collected diamonds, the ball and all marks.
        void RemoveItems(const Landing& landing);
    };
    void LayTakeOffBlock(const LevelRun& run);
    void Lay(const LevelRun& run, int point);
    void MoveBlock(const LevelRun& run, float clock, Laid& block) const;
    void PressRail(const LevelRun& run, const Landing& landing);
    void DrawRail(const Laid& block, DrawList& list) const;
    void DrawRibbon(const Laid& from, const Laid& to, DrawList& list) const;
    void DrawItems(const Laid& block, DrawList& list) const;

    Ref<ColourSchemes> colours;
    std::unique_ptr<BlockLooks> looks;
    const RoadItems* items = nullptr;
    std::vector<Laid> laid;
    int nextPoint = 0; ///< index of the first point whose blocks aren't on the road yet
    int starCount = 0;
    Item prize = Item::Star;
    float ballZ = 0;
};
