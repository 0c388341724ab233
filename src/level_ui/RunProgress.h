#pragma once
#include "engine/animate/Tween.h"
#include "engine/ui/Progress.h"
#include "ui/Stars.h"

/// Shows the progress of a run as a bar, with a mark for each of its three prizes.
class RunProgress final : public Component {
public:
    Ref<Progress> progressBar;
    std::array<Ref<UIPrize>, 3> mark;
    Ref<SceneObject> flying;
    Ref<Image> prize;
    FIELDS(progressBar, mark, flying, prize)

    /// Sets up the marks. `places` says at what progress the player wins each prize, 0 to 1.
    void SetMarks(const std::array<float, 3>& places, const std::string& icon);
    /// Updates the bar and the marks. A new prize flies to its mark from the place `from` in the world.
    void Show(float progress, int prizesWon, std::optional<vec3> from = {});
    /// Matches the colours of the bar to the world. Call it every frame.
    void UpdateColours();
    /// Returns the colour of the road's edges, for numbers and rings above the road.
    static Colour RoadLight(float alpha = 1);

private:
    void Fly(vec3 from, int index);

    Ref<Tween> flight;
    int shownPrizes = 0;
};
