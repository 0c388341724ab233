#include "ui/PodiumBall.h"

#include "engine/object/Register.h"
#include "ui/OwnBall.h"
#include "world/shapes/Balls.h"

REGISTER(PodiumBall)

void PodiumBall::Show(const std::string& model) {
    constexpr float top = 34;
    ball->object().SetActive(!model.empty());
    if (model.empty()) {
        block->sprite = Texture::Named("backdrops/block-missing");
        return;
    }
    ball->ball = model;
    ball->object().position.y = top + ball->object().scale.y * std::min(BallLook::Named(model)->reach.x, Balls::radius);
}

void PodiumBall::ShowPlayersBall() {
    ShowOwnBall(*ball);
    Show(ball->ball);
}
