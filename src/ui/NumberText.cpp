/*
 * Draws an integer from cached layouts of single characters, so a new value only needs its pieces
 * placed again. ForEachPiece walks over the sign and the grouped digits from left to right.
 * ContentSize runs it with an empty function to get the width, and Draw runs it again to paint at
 * each pen position.
 */
#include "ui/NumberText.h"

#include "engine/base/Numbers.h"
#include "engine/object/Register.h"
#include "engine/ui/Glyphs.h"

#include <fmt/format.h>

REGISTER(NumberText)

template <class Each>
float NumberText::ForEachPiece(Each&& each) const {
    constexpr std::string_view all = "0123456789,-";
    std::array<const TextLayout*, all.size()> digits;
    for (size_t i = 0; i < all.size(); ++i)
        digits[i] =
            &digitLayouts[i].Of(all[i] == ',' ? Numbers::LocalStyle().thousands : std::string(1, all[i]), *this);
    // The longest int, -2,147,483,648, takes 14 characters. Its commas serve only as keys into
    // `all`; the layout found there holds the local separator.
    std::array<char, 16> room;
    const auto end = fmt::format_to_n(room.begin(), room.size(), "{}", fmt::group_digits(value)).out;
    float pen = 0;
    const auto add = [&](const TextLayout& piece) {
        each(piece, pen);
        pen += piece.size.x;
    };
    if (!sign.empty()) add(signLayout.Of(sign, *this));
    for (auto at = room.begin(); at != end; ++at) add(*digits[all.find(*at)]);
    return pen;
}

vec2 NumberText::ContentSize(float) const {
    return {ForEachPiece([](const TextLayout&, float) {}), line};
}

void NumberText::Draw(Painter& painter) const {
    const Area area = rect().area();
    const float width = ContentSize(0).x, room = area.size().x;
    if (width > room) painter.place = glm::scale(painter.place, vec3(vec2(room / width), 1));
    const float left = area.middle().x - width / 2, top = area.middle().y + line / 2;
    ForEachPiece([&](const TextLayout& piece, float pen) {
        Glyphs::DrawText(painter, piece, *this, {left + pen, top}, piece.size.x, 0, colour);
    });
}
