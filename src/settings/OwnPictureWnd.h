#pragma once
#include "engine/store/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "ui/EmptyFolder.h"
#include "ui/WindowBase.h"

/// The way to the player's own picture behind the road, with a dot until it was pressed once.
class OwnPictureButton final : public UIItemBase {
public:
    Ref<SceneObject> dot;
    FIELDS(dot)

protected:
    void OnCreate() override;
};

/// One of the player's pictures, small.
class OwnPictureTile final : public UIItemBase {
public:
    Ref<Image> image;
    FIELDS(image)
};

/// Chooses what stands behind the road: the song's world, or a picture of the player's.
class OwnPictureWnd final : public WindowBase<OwnPictureWnd, WindowKind::Box> {
public:
    Ref<Toggle> own;
    Ref<SceneObject> pictures;
    Ref<EmptyFolder> none;
    Ref<Button> btnClose;
    FIELDS(own, pictures, none, btnClose)

protected:
    void OnOpen() override;
    void OnFocus(bool here) override;
    void ShowSample() override;

private:
    void Look();
    void AddTile(const Files::Path& file);
};
