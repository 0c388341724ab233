#pragma once
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

/// The first scene. A ball hops and a bar fills while the game starts and loads the next scene.
class SplashScene final : public Component {
public:
    Ref<Panel> loadBar;
    Ref<Text> percentText; ///< percentage above the bar
    FIELDS(loadBar, percentText)

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Routine Start();
    /// Returns the scene that follows this one. Begins the tutorial if new players haven't finished it, and ends a
    /// repeated one.
    static std::string_view FirstScene();

    float percent = 0;
    float targetPercent = 10;
};
