/*
 * Draws a picture chosen by the player as one flat layer over the whole screen. A changed path
 * starts a background job that reads the file, and its result becomes the texture. Append draws
 * nothing until a texture is there and the setting is on.
 */
#include "world/OwnPictureView.h"

#include "content/OwnPicture.h"
#include "data/PlayerAccount.h"
#include "engine/base/Job.h"
#include "engine/object/Register.h"
#include "engine/render/Screen.h"
#include "world/ColourSchemes.h"

REGISTER(OwnPictureView)

/// Returns a rectangle that fills the screen.
static MeshData FullScreen() {
    MeshData screen;
    // The corners run from -1 to 1, so the mesh needs no size of its own.
    for (vec2 at : {vec2(-1, -1), vec2(1, -1), vec2(1, 1), vec2(-1, 1)})
        screen.vertices.push_back({.place = vec3(at, 0), .normal = {0, 0, -1}});
    screen.triangles = {0, 1, 2, 0, 2, 3};
    return screen;
}

void OwnPictureView::OnCreate() {
    PlayerAccount::ownPicturePath.Follow(*this, [this](const std::string&) { Load(OwnPicture::File().string()); });
    PlayerAccount::showsOwnPicture.Follow(*this, [this](bool isOn) { isWanted = isOn; });
}

void OwnPictureView::Load(const std::string& file) {
    if (file.empty()) return;
    Job::Start<std::optional<Picture>>(
        *this, [file](JobStatus&) { return OwnPicture::Read(file, {1080, 1920}); },
        [this, file](const std::optional<Picture>& loaded) {
            const bool isLatest = file == OwnPicture::File().string(); // an earlier image can take longer to load
            if (loaded && isLatest) image = std::make_shared<Texture>(*loaded);
        });
}

void OwnPictureView::Append(DrawList& list, const View&) {
    if (!isShown()) return;
    static const Mesh screen(FullScreen());
    if (!surface) {
        surface = std::make_shared<Material>("backdrop");
        surface->order = ColourSchemes::Sky;
        surface->isTwoSided = true;
        surface->hides = false;
    }
    const vec2 screenSize = Screen::Size(), imageSize = image->size;
    const float relativeWidth = (imageSize.x / imageSize.y) / (screenSize.x / screenSize.y);
    // Crops the image instead of stretching it. A square image on a 1080 by 1920 screen has a
    // relative width of 1.78, so 0.56 of its width and its full height are used.
    surface->Set("part", vec4(std::min(1 / relativeWidth, 1.0f), std::min(relativeWidth, 1.0f), 0, 0));
    surface->Set("texture", image);
    list.Add({.mesh = &screen, .material = surface.get()});
}
