#pragma once
#include "engine/ui/Progress.h"
#include "ui/Stars.h"
#include "world/shapes/Look.h"

/// How far the song is, and the three places on the way that are worth a star, a crown or a cup.
class RunProgress final : public Component {
public:
    Ref<Progress> processBar;
    std::array<Ref<UIPrize>, 3> mark;
    FIELDS(processBar, mark)

    /// Where the marks stand, as shares of the way, and what they are.
    void Begin(const std::array<float, 3>& places, const std::string& icon);
    void Show(float progress, int count);
    /// In the colours of the world, as they are now.
    void Follow(const Scheme& scheme);
};
