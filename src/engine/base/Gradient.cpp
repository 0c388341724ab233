/*
 * Evaluates a gradient by blending the two keys around a position, and reads one from a node.
 * Colour and alpha are looked up in separate lists and joined at the end. The lookup needs both
 * lists sorted, which reading takes care of.
 */
#include "engine/base/Gradient.h"

#include "engine/base/Numbers.h"
#include "engine/object/Read.h"

#include <algorithm>

namespace {

// The keys must not be empty, so the callers check that first.
template <class Key, class Mix>
auto Between(const std::vector<Key>& keys, float fraction, Mix mix) {
    auto next = std::ranges::find_if(keys, [fraction](const Key& key) { return key.at > fraction; });
    if (next == keys.begin()) return mix(*next, *next, 0.0f);
    const Key& before = *std::prev(next);
    if (next == keys.end()) return mix(before, before, 0.0f);
    // Here `before.at <= fraction < next->at`, so two keys at the same position can't cause a
    // division by zero. With keys at 0 and 0.6, a fraction of 0.3 gives 0.5.
    return mix(before, *next, (fraction - before.at) / (next->at - before.at));
}

} // namespace

Colour Gradient::At(float fraction) const {
    Colour colour;
    using Key = const ColourKey&;
    if (!colours.empty())
        colour =
            Between(colours, fraction, [](Key a, Key b, float part) { return Colour::Mix(a.colour, b.colour, part); });
    using Alpha = const AlphaKey&;
    float alpha = 1;
    if (!alphas.empty())
        alpha =
            Between(alphas, fraction, [](Alpha a, Alpha b, float part) { return glm::mix(a.alpha, b.alpha, part); });
    return colour.WithAlpha(alpha);
}

bool ReadValue(const Node& from, Gradient& to) {
    // Filled separately, so that `to` is unchanged if a key can't be read.
    Gradient read;
    for (const Node& key : from.items) {
        auto at = Numbers::Read<float>(key.key);
        Colour colour;
        if (!at || !ReadValue(key, colour)) return false;
        read.colours.push_back({*at, colour});
        read.alphas.push_back({*at, colour.a});
    }
    if (read.colours.empty()) return false;
    std::ranges::sort(read.colours, {}, &Gradient::ColourKey::at);
    std::ranges::sort(read.alphas, {}, &Gradient::AlphaKey::at);
    to = std::move(read);
    return true;
}
