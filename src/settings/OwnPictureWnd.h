#pragma once
#include "engine/base/Job.h"
#include "engine/store/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "ui/EmptyFolder.h"
#include "ui/WindowBase.h"

/// Opens `OwnPictureWnd`. Has a dot until the player presses it for the first time.
class OwnPictureButton final : public UIItemBase {
public:
    Ref<SceneObject> dot;
    FIELDS(dot)

protected:
    void OnCreate() override;
};

/// A small version of one of the player's images.
class OwnPictureTile final : public UIItemBase {
public:
    Ref<Image> image;
    FIELDS(image)
};

/// Lets the player put one of their own images behind the road, instead of the song's world.
class OwnPictureWnd final : public WindowBase<OwnPictureWnd, WindowKind::Box> {
public:
    Ref<Toggle> own;
    Ref<SceneObject> pictures;
    Ref<EmptyFolder> none;
    Ref<Button> btnClose;
    FIELDS(own, pictures, none, btnClose)

protected:
    void OnOpen() override;
    void OnFocus(bool hasFocus) override;
    void ShowSample() override;

private:
    void ShowFolder();
    void AddTile(const Files::Path& file);

    Ref<Job> reading;
};
