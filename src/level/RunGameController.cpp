/*
 * Keeps pooled blocks in step with a run. Build has to come first, because Lay spawns from the
 * originals and reads the looks that it makes. After that, Show lays new points in order, moves
 * the blocks and recycles old ones, while Land passes a result to the block of the same point.
 */
#include "level/RunGameController.h"

#include "core/ObjectPool.h"

namespace {

constexpr float behind = 24; ///< a block that far behind the ball is out of the picture

BlockKind KindOf(BlockType type) {
    return Names::Find<BlockKind>(Road::TemplateOf(type)).value_or(BlockKind::DefaultBlock);
}

} // namespace

void RunGameController::Build(const Ref<ColorController>& colours) {
    looks = std::make_unique<BlockLooks>(*colours);
    for (size_t kind = 0; kind < originals.size(); ++kind) {
        originals[kind] = blockBody::Make(BlockKind(kind), colours, object());
        ObjectPool::CreatePool(originals[kind], kind == size_t(BlockKind::DefaultBlock) ? 20 : 10);
    }
    laid.reserve(64);
}

void RunGameController::Clear() {
    for (Laid& one : laid) ObjectPool::Recycle(&one.block->object());
    laid.clear();
    // Show then lays the road again from point 0.
    next = 0;
}

void RunGameController::Show(const LevelRun& run, float clock) {
    for (; next < run.nextLayIndex; ++next) laid.push_back({next, Lay(run.points[size_t(next)])});
    // With the ball at z 100, blocks below z 76 go back to the pool. Each block is moved first, so
    // it is judged by its place at this clock.
    const float gone = run.Ball(clock).position.z - behind;
    std::erase_if(laid, [&](Laid& one) {
        one.block->object().position = run.Block(one.point, clock);
        if (one.block->object().position.z >= gone) return false;
        ObjectPool::Recycle(&one.block->object());
        return true;
    });
}

Ref<blockBody> RunGameController::Lay(const NotePoint& point) {
    const BlockKind kind = KindOf(point.Type);
    auto object = ObjectPool::Spawn(originals[size_t(kind)], &this->object());
    object->SetEuler(Road::AnglesOf(point));
    auto block = object->Get<blockBody>();
    block->Lay(*looks, kind);
    return block;
}

void RunGameController::Land(const Landing& landing) {
    for (Laid& one : laid) {
        // A Dead landing leaves the block as it is, and a point whose block is already recycled
        // matches nothing.
        if (one.point != landing.point || landing.result == BlockHitResult::Dead) continue;
        const bool perfect = landing.result == BlockHitResult::Perfect;
        one.block->Land(perfect ? BlockState::Perfect : BlockState::Rest);
        if (!perfect) one.block->Fade();
    }
}
