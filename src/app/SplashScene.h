#pragma once
#include "engine/object/SceneObject.h"

/// The first scene: a picture and a bar while the game gets ready and the scene that the player comes to loads.
class SplashScene final : public Component {
public:
    int progress = 0; ///< percent

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    Routine Start();
    /// The tutorial until it was finished, then home.
    static std::string_view FirstScene();
};
