/*
 * Plays a level in the world a test is run for and fails if a text over the road stands out too
 * little from what is behind it. One screenshot shows the pixels as they are; two more, with the
 * letters in white and in black, tell which pixels belong to letters. The brightness of the
 * letters is then compared with that of their close surroundings. The game must not step between
 * finding the texts and taking the three pictures, or the mask of letters would no longer fit.
 */
#include "dev/QuickStart.h"
#include "engine/render/Screen.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"
#include "engine/ui/Text.h"
#include "engine/ui/Walk.h"
#include "level_ui/InGameWnd.h"
#include "support/Play.h"
#include "world/ColourSchemes.h"
#include "world/Worlds.h"

namespace {

/// Returns how bright one colour of a pixel is, 0 to 1. Pixels with twice the value are more than twice as bright.
float Brightness(uint8_t value) {
    // Undoes the sRGB curve, which is a straight line near black and a power above it: 10 / 255 is
    // still on the line, 11 / 255 is not. The value 128 gives about 0.22, not 0.5.
    const float fraction = float(value) / 255;
    return fraction <= 0.04045f ? fraction / 12.92f : std::pow((fraction + 0.055f) / 1.055f, 2.4f);
}

/// Measures the contrast between the texts over the road and their background.
class Legible : public Play, public testing::WithParamInterface<size_t> {
protected:
    static constexpr ivec2 size{360, 640};
    // This is (1 + 0.05) / (0 + 0.05). It also stands for texts that can't be measured, so that
    // they pass.
    static constexpr float maxContrast = 21; ///< between black and white

    void OpenWorld(int world) {
        Screen::Open({.size = size, .isHidden = true});
        Loop::Reset();
        Store::Open(Files::Saves("songroad.db"));
        Worlds::lockedWorld = world;
        QuickStart::Play(1007, SongData::Normal);
        auto object = SceneObject::New("pilot");
        object->SurviveSceneChanges();
        object->Add<Autopilot>();
        ASSERT_TRUE(WaitUntil([] { return game() && game()->run.score.combo > 10; }, 60)) << log;
    }

    static Picture Shoot() {
        return Screen::Capture(size, [] { Loop::OnDraw()(); });
    }

    /// Takes a screenshot with all text in one colour.
    static Picture ShootIn(Colour colour, const std::vector<TextStyle*>& letters) {
        std::vector<Colour> before;
        // The pointers must differ: if a style came twice, its second saved colour would already
        // be the test colour and would stay after the restore.
        for (TextStyle* one : letters) before.push_back(std::exchange(one->colour, colour));
        const Picture picture = Shoot();
        for (size_t i = 0; i < letters.size(); ++i) letters[i]->colour = before[i];
        return picture;
    }

    struct Words {
        std::string name;
        Area area; ///< pixels from the top left
        // Not owned; points into the live control, so use it before the game steps on.
        TextStyle* letters;
    };

    static std::vector<Words> WordsOverRoad() {
        std::vector<Words> all;
        for (auto& control : InGameWnd::Instance()->object().AllBelow<Control>()) {
            auto* text = dynamic_cast<Text*>(control.get());
            auto* number = dynamic_cast<NumberText*>(control.get());
            float alpha = 1; // text that is fading in or out doesn't count
            // The alphas of the control and its parents multiply: 0.95 in a parent of 0.95 gives
            // 0.90 and counts, 0.9 in 0.95 is skipped.
            for (Ref<SceneObject> one = control->object(); one; one = one->parent()) alpha *= Walk::LookOf(*one).alpha;
            TextStyle* letters = text ? static_cast<TextStyle*>(text) : number;
            if (!letters || letters->colour.a < 0.9f || alpha < 0.9f) continue;
            const Area units = control->rect().inCanvas();
            // The canvas counts y from the bottom and pictures from the top, so the high edge
            // becomes the upper one. On a screen 1280 high, y = 1200 becomes (1280 - 1200) * 0.5 =
            // 40.
            const vec2 low = Canvas::ToPixels(units.low), high = Canvas::ToPixels(units.high),
                       scale = vec2(size) / vec2(Screen::Size());
            all.push_back({control->object().name + (text ? " " + text->text : ""),
                           {vec2(low.x, float(Screen::Size().y) - high.y) * scale,
                            vec2(high.x, float(Screen::Size().y) - low.y) * scale},
                           letters});
        }
        return all;
    }

    /// Returns the contrast between the letters and the brightest tenth of their surroundings, or the darkest tenth for
    /// dark letters.
    static float ContrastOf(const Words& words, const Picture& seen, const Picture& white, const Picture& black) {
        // Adds a margin of two pixels for the surroundings, cut off at the picture's edge. `high`
        // is exclusive: an area from 10.7 to 20.4 covers the pixels 8 to 22.
        const ivec2 low = max(ivec2(words.area.low) - 2, ivec2(0)), high = min(ivec2(words.area.high) + 3, size);
        const auto at = [](const Picture& picture, ivec2 place) {
            return &picture.pixels[size_t(place.y * size.x + place.x) * 4];
        };
        // The background is the same in both pictures and cancels out. A fully covered pixel gives
        // 255 - 0, one beside the letters 0, and a half covered edge about 128.
        const auto cover = [&](ivec2 place) { return int(at(white, place)[1]) - int(at(black, place)[1]); };
        std::vector<float> letters, around;
        for (int y = low.y; y < high.y; ++y)
            for (int x = low.x; x < high.x; ++x) {
                const int covered = cover({x, y});
                const auto* pixel = at(seen, {x, y});
                const float light =
                    0.2126f * Brightness(pixel[0]) + 0.7152f * Brightness(pixel[1]) + 0.0722f * Brightness(pixel[2]);
                if (covered > 225) letters.push_back(light);
                // Blended edges, from 4 to 225, count neither as letter nor as surroundings.
                if (covered > 3) continue;
                bool isNear = false;
                // Looks up to two pixels along the row and the column, not diagonally. The clamp
                // keeps the lookup inside the picture.
                for (int step = -2; step <= 2; ++step)
                    isNear |= cover({std::clamp(x + step, 0, size.x - 1), y}) > 200 ||
                              cover({x, std::clamp(y + step, 0, size.y - 1)}) > 200;
                if (isNear) around.push_back(light);
            }
        if (letters.size() < 5 || around.size() < 5) return maxContrast; // too small or too faint to measure
        std::ranges::sort(letters);
        std::ranges::sort(around);
        const float own = letters[letters.size() / 2];
        // Compares with the background that is hardest to read against, but leaves out the extreme
        // tenth, so that a few stray pixels don't decide. Of 20 sorted values this takes index 18
        // for bright letters and 2 for dark ones.
        const float ground =
            own > around[around.size() / 2] ? around[around.size() * 9 / 10] : around[around.size() / 10];
        // White letters on a ground of 0.3 give 1.05 / 0.35 = 3, just enough for the test. The
        // 0.05 also prevents a division by zero on black.
        return (std::max(own, ground) + 0.05f) / (std::min(own, ground) + 0.05f);
    }
};

} // namespace

TEST_P(Legible, EveryTextIsReadableInEveryColourScheme) {
    OpenWorld(Worlds::all[GetParam()].id);
    auto colours = ColourSchemes::Instance();
    std::map<std::string, float> least;
    // The round after the last scheme is the finale, so a failure there reports the scheme number
    // `count()`.
    for (int scheme = 0; scheme <= colours->count(); ++scheme) {
        scheme < colours->count() ? colours->BlendTo(scheme) : colours->StartFinale();
        Wait(0.8f);
        for (int moment = 0; moment < 3; ++moment) {
            Wait(0.23f);
            const auto words = WordsOverRoad();
            std::vector<TextStyle*> letters;
            for (const Words& one : words) letters.push_back(one.letters);
            const Picture seen = Shoot(), white = ShootIn({1, 1, 1}, letters), black = ShootIn({0, 0, 0}, letters);
            for (const Words& one : words) {
                const float contrast = ContrastOf(one, seen, white, black);
                // A name seen for the first time starts at the maximum; later moments and schemes
                // can only lower it.
                auto& lowest = least.try_emplace(one.name, maxContrast).first->second;
                lowest = std::min(lowest, contrast);
                EXPECT_GE(contrast, 3) << one.name << " in scheme " << scheme;
            }
        }
    }
    for (const auto& [name, contrast] : least) fmt::print("{}: {:.1f}\n", name, contrast);
}

INSTANTIATE_TEST_SUITE_P(Worlds, Legible, testing::Range(size_t(0), Worlds::all.size()));
