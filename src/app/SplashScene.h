#pragma once
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

/// The first scene: a ball hops and a bar rises while the game gets ready and the scene that the player comes to loads.
class SplashScene final : public Component {
public:
    Ref<Panel> loadBar;
    Ref<Text> showTipObject; ///< the number beside it
    FIELDS(loadBar, showTipObject)

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Routine Start();
    /// The tutorial until it was finished, then home.
    static std::string_view FirstScene();

    float percent = 0;
    float reached = 10; ///< what they rise to
};
