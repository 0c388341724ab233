/*
 * Takes the score and the combo off the in-game window and puts a block counter there, driven by
 * landings, with the stored best beside it.
 */
#include "side/NightWay.h"

#include "engine/object/Register.h"
#include "side/NightCourse.h"
#include "side/SideRoads.h"

REGISTER(NightWay)

void NightWay::ReplaceScoreIn(InGameWnd& window) {
    window.scoring->SetActive(false);
    window.comboDisplay->object().Destroy(); // the combo multiplies points, which don't count here
    Create<NightWay>(&window.object());
}

void NightWay::OnCreate() {
    bestLine->SetActive(SideRoads::bestBlocks > 0);
    best->text = std::to_string(SideRoads::bestBlocks);
    GameScene::Landed.Add(*this, [this](const GameScene& game, const Landing& landing) {
        const int now = NightCourse::BlocksPassed(game.run);
        // A deadly landing leaves the counter at its last number.
        if (landing.result != BlockHitResult::Dead) Tween::To(*way, way->value, now, 0.2f);
    });
}
