/*
 * Switches between a ball on its block and the empty outline, and sets the ball down on the block.
 */
#include "ui/PodiumBall.h"

#include "engine/object/Register.h"
#include "ui/OwnBall.h"
#include "world/shapes/Balls.h"

REGISTER(PodiumBall)

void PodiumBall::Show(const std::string& model) {
    constexpr float blockTop = 34; // units above the middle of the image
    const bool isEmpty = model.empty();
    ball->object().SetActive(!isEmpty);
    block->SetActive(!isEmpty);
    outline->SetActive(isEmpty);
    if (isEmpty) return;
    ball->ball = model;
    const float toLowestPoint = std::min(BallLook::Named(model)->reach.x, Balls::radius);
    // Lifts the centre so that the lowest point rests on the block: scale 100 and toLowestPoint
    // 0.4 give 34 + 40 = 74.
    ball->object().position.y = blockTop + ball->object().scale.y * toLowestPoint;
}

void PodiumBall::ShowPlayersBall() {
    ShowOwnBall(*ball);
    Show(ball->ball);
}
