/*
 * Goes straight back if the rain is over; otherwise builds the world before the window opens,
 * which then gets a pointer to it.
 */
#include "side/RainScene.h"

#include "core/GameState.h"
#include "engine/object/Register.h"
#include "side/DiamondRain.h"
#include "side/DiamondRainWnd.h"
#include "side/SideRoads.h"

REGISTER(RainScene)

Routine RainScene::StartInit() {
    if (DiamondRain::IsOver()) {
        SideRoads::GoBack();
        co_return;
    }
    gameState = GameState::Rain;
    auto& world = SceneObject::New("world", &object())->Add<RainWorld>();
    world.Build();
    DiamondRainWnd::Open()->world = &world;
}
