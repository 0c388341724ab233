#pragma once
#include "engine/animate/Tween.h"
#include "engine/ui/Progress.h"
#include "ui/Stars.h"

/// How far the song is, and the three places on the way that are worth a star, a crown or a cup.
class RunProgress final : public Component {
public:
    Ref<Progress> processBar;
    std::array<Ref<UIPrize>, 3> mark;
    Ref<SceneObject> flying;
    Ref<Image> prize;
    FIELDS(processBar, mark, flying, prize)

    /// Where the marks stand, as shares of the way, and what they are.
    void Begin(const std::array<float, 3>& places, const std::string& icon);
    /// One more than before flies to its mark from a place in the world; the mark lights up when it has arrived.
    void Show(float progress, int count, std::optional<vec3> from = {});
    /// In the colours of the world, as they are now.
    void FollowWorld();
    /// The light of the road's edges, for numbers and rings over it.
    static Colour RoadLight(float alpha = 1);

private:
    void Fly(vec3 from, int which);

    Ref<Tween> flight;
    int won = 0;
};
