/*
 * Simulates up to 128 small particles per component and draws them as squares that face the
 * viewer. Every frame, `OnLateFrame` moves the living ones, then passes the elapsed stretch of
 * time to `Emit`, which works out how many are due and has `Create` make them. `Append` only reads
 * the result. The living particles are the first `count` entries of the array, in no fixed order.
 */
#include "engine/render/Particles.h"

#include "engine/base/Global.h"
#include "engine/base/RandomPicks.h"
#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"

REGISTER(Particles)

namespace {

/// Random numbers for particles only. The rest of the game gets the same numbers, however many particles there are.
struct ParticleRandom : RandomSource {
    ParticleRandom() : RandomSource(7) {}
    float In(const Range& range) { return Between(range.low, range.high); }
};
Global<ParticleRandom> ownRandom;

} // namespace

bool ReadValue(const Node& from, Range& to) {
    vec2 ends;
    if (from.kind != Node::List) return ReadValue(from, to.low) && ReadValue(from, to.high);
    if (!ReadValue(from, ends)) return false;
    to = {ends.x, ends.y};
    return true;
}

// `count` is required. Without `at`, the burst keeps the time it already has.
bool ReadValue(const Node& from, Burst& to) {
    const Node *at = from.Get("at"), *count = from.Get("count");
    return count && ReadValue(*count, to.count) && (!at || ReadValue(*at, to.at));
}

template <class Do>
void Particles::Each(With with, Do&& act) {
    // A child without particles ends the walk on its branch, even if objects further down have
    // some.
    act(*this);
    if (with == All)
        for (SceneObject* child : object().children())
            if (auto below = child->Get<Particles>()) below->Each(with, act);
}

void Particles::Play(With with) {
    Each(with, [](Particles& one) {
        // Only a stopped component starts from zero. A paused one continues where it was, and one
        // that is playing isn't disturbed.
        if (one.state == Stopped) one.time = one.due = 0;
        one.state = Playing;
    });
}

void Particles::Stop(With with) {
    Each(with, [](Particles& one) { one.state = Stopped; });
}

void Particles::Pause(With with) {
    Each(with, [](Particles& one) {
        if (one.state == Playing) one.state = Paused;
    });
}

// Both conditions are needed: after `Stop`, particles may still be flying, and between two bursts,
// a playing component may have none.
bool Particles::hasFinished(With with) const {
    bool all = true;
    const_cast<Particles*>(this)->Each(
        with, [&all](const Particles& one) { all = all && one.state == Stopped && one.count == 0; });
    return all;
}

void Particles::OnEnable() {
    Renderer::OnEnable();
    count = 0;
    state = Stopped;
    if (plays) Play(Alone);
}

void Particles::OnLateFrame() {
    if (state == Paused) return;
    const float step = Time::delta;
    for (size_t i = 0; i < count;) {
        Particle& one = particles[i];
        one.age += step;
        if (one.age >= one.life) {
            // The last living particle fills the gap. `i` stays the same, so that the moved one is
            // also updated in this frame.
            one = particles[--count];
            continue;
        }
        // Without the limit of 0, a long frame would turn particles around: drag 2 and a step of
        // 0.6 s give a factor of -0.2.
        one.velocity = (one.velocity + pull * step) * std::max(1 - drag * step, 0.0f);
        one.place += one.velocity * step;
        one.turn += one.spin * step;
        ++i;
    }
    if (state != Playing) return;
    float from = time;
    time += step;
    // Splits a frame that passes the end of a round. With `seconds` = 1, going from 0.9 to 1.2
    // emits for 0.9 to 1 and then for 0 to 0.2. A length of 0 would never leave this loop, hence
    // the last condition.
    while (time >= seconds && loops && seconds > 0) {
        Emit(from, seconds);
        time -= seconds;
        from = 0;
    }
    Emit(from, std::min(time, seconds));
    if (time >= seconds) state = Stopped;
}

void Particles::Emit(float from, float to) {
    for (const Burst& burst : bursts)
        if (burst.at >= from && burst.at < to) Create(int(std::lround(ownRandom->In(burst.count))));
    // At a rate of 10 and 0.016 s per frame, `due` grows by 0.16. The seventh frame reaches 1.12,
    // creates one particle and keeps 0.12.
    due += rate * std::max(to - from, 0.0f);
    Create(int(due));
    due -= std::floor(due);
}

void Particles::Create(int number) {
    const mat4 place = follows ? mat4(1) : object().ToWorld();
    // When the array is full, the remaining particles are dropped, not postponed.
    for (; number > 0 && count < maxCount; --number) {
        vec3 direction = Random::Direction(*ownRandom),
             start = direction * std::cbrt(ownRandom->Between(0.0f, 1.0f)); // the cube root spreads them evenly
        if (shape == Box) {
            start = Random::InBox(vec3(-1), vec3(1), *ownRandom);
            direction = {0, 1, 0};
        } else if (shape == Disc) {
            // A direction that is almost vertical has no usable horizontal part, and normalizing
            // it would divide by nearly 0.
            direction = length(vec2(direction.x, direction.z)) > 1e-4f ? normalize(vec3(direction.x, 0, direction.z))
                                                                       : vec3(1, 0, 0);
            start = direction;
        }
        // With `follows`, these values stay in the object's units, and `Append` converts them.
        // Otherwise they are converted to world space once, here. The mat3 leaves the object's
        // position out of the velocity.
        particles[count++] = {.place = place * vec4(start * area, 1),
                              .velocity = glm::mat3(place) * direction * ownRandom->In(speed),
                              .age = 0,
                              .life = ownRandom->In(life),
                              .size = ownRandom->In(size),
                              .turn = ownRandom->In(turn),
                              .spin = ownRandom->In(spin),
                              .colour = Colour::Mix(lowColour, highColour, ownRandom->Between(0.0f, 1.0f))};
    }
}

void Particles::Append(DrawList& list, const View& view) {
    static const Material over = [] {
        Material material("picture");
        material.blend = Material::Over;
        material.order = Material::Fading;
        return material;
    }();
    static const Material light = [] {
        Material material("picture");
        material.blend = Material::Add;
        material.order = Material::Glow;
        return material;
    }();
    if (count == 0) return;
    const mat4 world = object().ToWorld(), place = follows ? world : mat4(1);
    const float scale = length(vec3(world[1]));
    const Material& material = !texture ? Glows::Light() : adds ? light : over;
    std::array<Corner, maxCount * 4> corners;
    for (size_t i = 0; i < count; ++i) {
        const Particle& one = particles[i];
        const float fraction = one.age / one.life;
        const vec3 middle(place * vec4(one.place, 1));
        // For example, size 0.2, scale 2 and `endSize` 0.5 give 0.3 halfway through the life, so
        // `half` is 0.15, unless `smallest` demands more.
        const float half =
            std::max(one.size * scale * glm::mix(1.0f, endSize, fraction), view.HeightAt(middle, smallest)) / 2;
        const float angle = glm::radians(one.turn);
        const vec3 x = (view.right * std::cos(angle) + view.up * std::sin(angle)) * half;
        const vec3 y = (view.up * std::cos(angle) - view.right * std::sin(angle)) * half;
        const vec4 tint = vec4(colour) * vec4(one.colour) * vec4(colours.At(fraction));
        // The colour is premultiplied. Without a texture the opacity is stored as 0, and the
        // fading is in the colour alone.
        const vec4 shade(vec3(tint) * tint.w, texture ? tint.w : 0);
        for (size_t k = 0; k < 4; ++k) {
            // The corners run from the lower left one to the lower right, upper right and upper
            // left. Texture coordinates count downwards, so y is flipped for images.
            vec2 side(k == 1 || k == 2 ? 1 : -1, k < 2 ? -1 : 1);
            vec4 uv = texture ? vec4((1 + side.x) / 2, (1 - side.y) / 2, 0, 0) : vec4(side, 0, 0);
            corners[i * 4 + k] = {middle + x * side.x + y * side.y, uv, shade};
        }
    }
    list.AddQuads(material, texture.get(), std::span(corners).first(count * 4));
}
