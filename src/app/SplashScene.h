#pragma once
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

/// The first scene: a picture and a bar while the game gets ready and the scene that the player comes to loads.
class SplashScene final : public Component {
public:
    Ref<Panel> loadBar;
    Ref<Text> showTipObject; ///< the number beside it
    FIELDS(loadBar, showTipObject)

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    Routine Start();
    void SetProgress(int percent);
    /// The tutorial until it was finished, then home.
    static std::string_view FirstScene();
};
