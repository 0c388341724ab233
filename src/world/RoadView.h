#pragma once
#include "engine/render/Renderer.h"
#include "level/LevelRun.h"
#include "world/BallLook.h"
#include "world/RoadItems.h"
#include "world/SchemeDrawing.h"
#include "world/blockBody.h"

/// The road of a run: blocks come ahead of the ball, answer its landings, and are gone behind it.
class RoadView final : public Renderer {
public:
    double time = 0; ///< of the world: it stands still in a pause

    void Build(const Ref<ColourSchemes>& colours, const RoadItems& items);
    /// What it is made of from now on, also where it lies already.
    void Use(BlockSet blocks);
    /// Takes all blocks away, for a new start.
    void Clear();
    /// What lies behind the ball stays there; the run has laid a new round ahead.
    void NextRound();
    /// Lays what has come and moves what slides.
    void Show(const LevelRun& run, float clock);
    void ShowLanding(const LevelRun& run, const Landing& landing);
    /// The ball stands on a block again and has what was there. Tells whether that was a star.
    bool Revive(const LevelRun& run);

    /// The ball jumps off once more: what it stood on may have gone meanwhile.
    void PutBack(const LevelRun& run);

    /// The block below a place, if there is one.
    std::optional<Ground> TopBelow(vec3 place) const;

    /// The points at both ends of the rail to which a point belongs.
    struct Rail {
        int head, tail;
    };
    static Rail RailOf(const LevelRun& run, int point);

    /// The ball that lies there to be found, if there is one.
    static std::shared_ptr<const BallLook> SkinOn(const NotePoint& point);

    void Append(DrawList& list, const View& view) override;

private:
    /// A block with what stands on it. A point of the run has several where traps or a spiral belong to it.
    struct Laid : blockBody {
        int point = 0; ///< -1: of the last round
        int spiral = -1, trap = -1;
        LevelRun::Marks marks{};
        char number[4] = "";   ///< of the round that begins here
        unsigned diamonds = 0; ///< one bit for each that is still there
        std::shared_ptr<const BallLook> skin;
        bool carries = false;  ///< goes along with the ball
        bool hasSnow = false;  ///< on its star
        bool hasEvent = false; ///< a part of a rail on which the weather changes

        /// The ball takes what it has touched, and has seen what was written there.
        void GiveItems(const Landing& landing);
    };
    void LayBelow(const LevelRun& run);
    void Lay(const LevelRun& run, int point);
    void Place(const LevelRun& run, float clock, Laid& block) const;
    void PressRail(const LevelRun& run, const Landing& landing);
    void DrawRail(const Laid& block, DrawList& list) const;
    void DrawRibbon(const Laid& from, const Laid& to, DrawList& list) const;
    void DrawItems(const Laid& block, DrawList& list) const;

    Ref<ColourSchemes> colours;
    std::unique_ptr<BlockLooks> looks;
    const RoadItems* items = nullptr;
    std::vector<Laid> laid;
    int next = 0;  ///< the first point that has no block yet
    int stars = 0; ///< laid so far
    Item prize = Item::Star;
    float ballZ = 0;
};
