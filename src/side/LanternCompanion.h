#pragma once
#include "engine/render/Renderer.h"
#include "world/BallLook.h"

/// A character that runs along beside the figure. It answers lanterns in two ways in turn, ducks when one is missed,
/// and rests after the run.
class LanternCompanion final : public Renderer {
public:
    float aim = 0;   ///< x of the place beside the figure
    float beats = 0; ///< of the song: it hops with them
    bool rests = false;

    /// Another one than the player's own ball.
    void Meet(std::string_view ball);
    void Answer(bool isLit);

    void Append(DrawList& list, const View& view) override;

private:
    void OnFrame() override;

    std::shared_ptr<const BallLook> look;
    double answered = -1000;
    bool turns = false, ducks = false;
    float lies = 0;
};
