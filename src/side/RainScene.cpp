#include "side/RainScene.h"

#include "core/GameContext.h"
#include "side/DiamondRain.h"
#include "side/DiamondRainWnd.h"
#include "side/SideRoads.h"

REGISTER(RainScene)

Routine RainScene::StartInit() {
    if (DiamondRain::IsOver()) {
        SideRoads::GoBack();
        co_return;
    }
    GameContext::Gamestate = GameState::INGOLD;
    auto& world = SceneObject::New("world", &object())->Add<RainWorld>();
    world.Build();
    DiamondRainWnd::Open()->world = &world;
}
