/*
 * Reads the player's own picture in a job and draws it over the whole screen, cropped instead of
 * distorted. The account's path starts a reading and its switch sets `on`; Append draws nothing
 * until there is a picture and the switch is on.
 */
#include "world/BackgroundSpriteSetter.h"

#include "content/OwnPicture.h"
#include "data/PlayerAccount.h"
#include "engine/base/Job.h"
#include "engine/object/Register.h"
#include "engine/render/Screen.h"
#include "world/ColourSchemes.h"

REGISTER(BackgroundSpriteSetter)

/// Returns a rectangle that fills the screen.
static MeshData Corners() {
    MeshData corners;
    for (vec2 at : {vec2(-1, -1), vec2(1, -1), vec2(1, 1), vec2(-1, 1)})
        corners.vertices.push_back({.place = vec3(at, 0), .normal = {0, 0, -1}});
    corners.triangles = {0, 1, 2, 0, 2, 3};
    return corners;
}

void BackgroundSpriteSetter::OnCreate() {
    // The path only signals a change; the file to read comes from OwnPicture.
    PlayerAccount::ownPicturePath.Follow(*this, [this](const std::string&) { Read(OwnPicture::File().string()); });
    PlayerAccount::showsOwnPicture.Follow(*this, [this](bool wanted) { on = wanted; });
}

void BackgroundSpriteSetter::Read(const std::string& file) {
    if (file.empty()) return;
    Job::Start<std::optional<Picture>>(
        *this, [file](JobStatus&) { return OwnPicture::Read(file, {1080, 1920}); },
        [this](const std::optional<Picture>& read) {
            // A failed reading keeps the picture that was there before.
            if (read) picture = std::make_shared<Texture>(*read);
        });
}

void BackgroundSpriteSetter::Append(DrawList& list, const View&) {
    if (!isShown()) return;
    static const Mesh screen(Corners());
    // The material is made when the picture is first drawn.
    if (materials.empty()) {
        materials.push_back(std::make_shared<Material>("backdrop"));
        materials[0]->order = ColourSchemes::Sky;
        materials[0]->twoSided = true;
        materials[0]->hides = false;
    }
    const vec2 pixels = Screen::Size(), own = picture->size;
    // A square picture on a screen of 1080 x 1920 gives 1.78, so `part` is 0.56 of its width and
    // its full height. A picture narrower than the screen loses height instead.
    const float wider = (own.x / own.y) / (pixels.x / pixels.y);
    materials[0]->Set("part", vec4(std::min(1 / wider, 1.0f), std::min(wider, 1.0f), 0, 0));
    materials[0]->Set("texture", picture);
    list.Add({.mesh = &screen, .material = materials[0].get()});
}
