/*
 * Runs whole frames of the engine with a camera and a few objects and looks at the pixel in the
 * centre. Add and Make put objects into the world, Wait lets time pass, and Middle draws a frame
 * without advancing time and returns the colour as text. Black means that nothing was drawn there.
 * World and loop are shared state, so they are reset before and after each test.
 */
#include "engine/render/Renderer.h"

#include "engine/Loop.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Template.h"
#include "engine/render/Camera.h"
#include "engine/render/Outdoors.h"
#include "engine/render/Particles.h"
#include "engine/render/Screen.h"
#include "engine/render/Trail.h"

#include <gmock/gmock.h>

namespace {

MeshData Square() {
    MeshData square;
    for (vec2 corner : {vec2(-1, -1), vec2(-1, 1), vec2(1, 1), vec2(1, -1)})
        square.vertices.push_back({.place = vec3(corner, 0), .normal = {0, 0, -1}, .colour = vec4(1)});
    square.triangles = {0, 1, 2, 0, 2, 3};
    return square;
}

/// Draws one mesh.
struct Shape final : Renderer {
    // The draw list gets plain pointers to these, so both have to live until the frame has been
    // drawn.
    std::unique_ptr<Mesh> mesh;
    std::unique_ptr<Material> material;

    void Append(DrawList& list, const View&) override {
        // The place is read anew for each frame, so moving the object shows in the next one.
        list.Add({.mesh = mesh.get(), .material = material.get(), .place = object().ToWorld()});
    }
};

} // namespace

/// A world with a camera at its centre, which looks along the z axis.
class Renderers : public testing::Test {
protected:
    static void SetUpTestSuite() { ASSERT_TRUE(Screen::Open({.size = {100, 100}, .isHidden = true})); }
    void SetUp() override {
        Loop::Reset();
        camera = SceneObject::New("camera");
        // With 90 degrees the view reaches as far to each side as it looks ahead: 5 units at a
        // distance of 5.
        camera->Add<Camera>().fieldOfView = 90;
    }
    void TearDown() override { Loop::Reset(); }

    static Ref<SceneObject> Make(const char* text) {
        auto original = Templates::Build(*Node::Parse(text, "test"));
        auto copy = Instantiate(original);
        // The copy has to work without its original, which would otherwise remain as a second
        // object.
        original->Destroy();
        return copy;
    }
    static Ref<SceneObject> Add(MeshData mesh, const char* shader) {
        auto object = SceneObject::New("shape");
        auto& shape = object->Add<Shape>();
        shape.mesh = std::make_unique<Mesh>(std::move(mesh));
        shape.material = std::make_unique<Material>(shader);
        // Shows the mesh from both sides, so a test needn't care which way it faces.
        shape.material->isTwoSided = true;
        return object;
    }
    /// Draws a frame and returns the colour of the pixel in its centre.
    static std::string Middle() {
        // A step of 0 seconds keeps particles and trails as they were, so looking doesn't change
        // what is tested.
        auto picture = Screen::Capture({100, 100}, [] { Loop::Step(0); });
        auto* pixel = &picture.pixels[(50 * 100 + 50) * 4];
        return Colour{float(pixel[0]) / 255, float(pixel[1]) / 255, float(pixel[2]) / 255}.Text();
    }
    static void Wait(float seconds) {
        // The limit of 0.001 absorbs rounding errors: 0.06 seconds take three steps, not a fourth
        // for a tiny remainder.
        for (; seconds > 0.001f; seconds -= 0.02f) Loop::Step(0.02f, false);
    }
    Ref<SceneObject> camera;
};

TEST_F(Renderers, LayerAndCameraDecideWhatIsDrawn) {
    auto square = Add(Square(), "solid");
    // The glow gives the square a known colour of its own.
    square->Get<Shape>()->material->Set("glow", *Colour::Parse("#336699"));
    square->position = {0, 0, 5};
    EXPECT_EQ("#336699", Middle());

    square->SetLayer(10);
    EXPECT_EQ("#000000", Middle());

    square->SetLayer(0);
    // The layer is back to normal, so being behind the camera is the one reason for black here.
    square->position = {0, 0, -5};
    EXPECT_EQ("#000000", Middle());
    // Back in view, so that the black below comes from the camera being switched off.
    square->position = {0, 0, 5};
    camera->SetActive(false);
    EXPECT_EQ("#000000", Middle());
    EXPECT_EQ(camera, Ref<SceneObject>(Camera::Main()->object())) << "the main camera may be switched off";
}

TEST_F(Renderers, TheSkyFollowsTheCamera) {
    Add(Outdoors::Sky(), "sky");
    // With equal colours at top and bottom the result doesn't depend on the height looked at. 0.2,
    // 0.4 and 0.6 of 255 are 51, 102 and 153, or #336699.
    Surroundings::Now().skyTop = Surroundings::Now().skyBottom = vec3(0.2f, 0.4f, 0.6f);
    // Far from the origin, a sky that stayed in its place would be left behind.
    camera->position = {40, 11.5f, 9000};
    camera->SetEuler({-10, 0, 0});
    EXPECT_EQ("#336699", Middle());
    camera->SetEuler({-10, 75, 0});
    EXPECT_EQ("#336699", Middle()) << "at the edge of a very wide screen";
}

TEST_F(Renderers, TheCameraConvertsPositionsBothWays) {
    auto& eye = *camera->Get<Camera>();
    camera->position = {1, 2, 3};
    camera->SetEuler({0, 90, 0}); // looks along the x axis
    // The point lies 10 units straight ahead, so it appears in the centre of the 100 × 100 screen,
    // and z returns its distance.
    vec3 seen = eye.ToScreen({11, 2, 3});
    EXPECT_NEAR(50, seen.x, 0.01f);
    EXPECT_NEAR(50, seen.y, 0.01f);
    EXPECT_NEAR(10, seen.z, 0.01f);
    // A point 2 units higher gets a larger y, so screen positions count upwards.
    EXPECT_GT(eye.ToScreen({11, 4, 3}).y, 51);
    vec3 back = eye.ToWorld(80, 30, 10);
    seen = eye.ToScreen(back);
    EXPECT_NEAR(80, seen.x, 0.01f);
    EXPECT_NEAR(30, seen.y, 0.01f);
}

TEST_F(Renderers, AnEffectFinishesWithItsLastParticle) {
    // The parent's last particle is gone after about 0.1 + 0.3 = 0.4 seconds, the child's after
    // about 0.1 + 0.5 = 0.6. A speed of 0 keeps the parent's particles in the centre, where Middle
    // can see them.
    auto effect =
        Make(R"({ is: "Particles", seconds: 0.1, bursts: [{ count: 5 }], life: 0.3, speed: 0, position: [0, 0, 5],
                            size: 20, children: [{ is: "Particles", seconds: 0.1, rate: 100, life: 0.5 }] })");
    auto particles = effect->Get<Particles>();
    Wait(0.06f);
    EXPECT_TRUE(particles->isPlaying());
    EXPECT_NE("#000000", Middle());
    // 0.42 seconds have passed, which lies between the two ends. `Alone` leaves the child out, so
    // the answers differ.
    Wait(0.36f);
    EXPECT_FALSE(particles->isPlaying());
    EXPECT_TRUE(particles->hasFinished(Particles::Alone));
    EXPECT_FALSE(particles->hasFinished()) << "the child still has particles";
    Wait(0.3f);
    EXPECT_TRUE(particles->hasFinished());

    particles->Play();
    Wait(0.06f);
    particles->Pause();
    // Much longer than the effect lasts, so it would have finished if pausing didn't stop its
    // time.
    Wait(1);
    EXPECT_FALSE(particles->hasFinished());
}

TEST_F(Renderers, AReusedTrailForgetsItsOldPath) {
    // The end is as wide as the start and white, so the trail doesn't thin out or darken before
    // its second is over.
    auto star =
        Make(R"({ is: "Trail", seconds: 1, width: 2, endWidth: 2, endColour: "#FFFFFF", position: [-3, 0, 5] })");
    Wait(0.1f);
    // The jump from -3 to 3 draws the trail across the centre of the screen.
    star->position.x = 3;
    Wait(0.1f);
    EXPECT_NE("#000000", Middle());
    star->SetActive(false);
    // The star moves while it is switched off. Altogether 0.3 seconds pass, less than the trail's
    // second, so an old path that was kept, or joined to the new place, would still cross the
    // centre.
    star->position.x = -3;
    star->SetActive(true);
    Wait(0.1f);
    EXPECT_EQ("#000000", Middle());
}
