/*
 * Turns a ball's buff into an icon, a colour and a formatted number by looking its id up in one
 * table, so the current and the next level read alike. Loans get their text from the videos still
 * to watch.
 */
#include "ui/BallSigns.h"

#include "content/Localize.h"
#include "data/BuffTable.h"

namespace {

struct Sign {
    int buffId;
    const char *icon, *colour;
    enum { Plus, Percent, Plain } format;
};
constexpr Sign signs[] = {{6001, "coin", "rose", Sign::Plus},    {6002, "side", "cyan", Sign::Percent},
                          {6003, "gem", "lilac", Sign::Percent}, {6004, "cup", "gold", Sign::Percent},
                          {6005, "spark", "cyan", Sign::Plain},  {6006, "blocks", "cyan", Sign::Percent},
                          {6007, "heart", "rose", Sign::Plus}};

const Sign* SignOf(const BuffData* buff) {
    // No buff and an id missing from the table both end as null, so having a sign also proves that
    // buff isn't null.
    const auto found = buff ? std::ranges::find(signs, buff->Id, &Sign::buffId) : std::end(signs);
    return found == std::end(signs) ? nullptr : found;
}

std::string Number(const Sign& sign, int value) {
    if (sign.format == Sign::Percent) return Localize::Text("buff_percent", value);
    return sign.format == Sign::Plus ? fmt::format("+{}", value) : Numbers::Text(value);
}

} // namespace

bool BallSigns::ShowBuff(const WeaponData& ball, Image& icon, Text& number) {
    const auto* buff = BuffTable::Instance().OfBall(ball.BuffList);
    const auto* sign = SignOf(buff);
    if (!sign) return false;
    icon.icon = sign->icon;
    icon.colour = Style::Colour(sign->colour);
    number.text = Number(*sign, buff->ValueAt(buff->level()));
    return true;
}

std::string BallSigns::BuffText(const WeaponData& ball) {
    const auto* buff = BuffTable::Instance().OfBall(ball.BuffList);
    return buff ? buff->Description() : "";
}

std::string BallSigns::NextBuffText(const WeaponData& ball) {
    const auto* buff = BuffTable::Instance().OfBall(ball.BuffList);
    const auto* sign = SignOf(buff);
    // sign is tested first because buff may be null. A ball without a sign gets the same text as
    // one at the top level.
    if (!sign || buff->IsAtMaxLevel()) return "@buff_highest";
    return Localize::Text("buff_next", Number(*sign, buff->ValueAt(buff->level() + 1)));
}

std::string BallSigns::LoanText(const Collection::Piece& piece) {
    const std::string lent = Localize::Text("lent_for", piece.terms.minutes);
    if (piece.terms.videos == 0) return lent;
    const int left = piece.terms.videos - piece.videosWatched;
    // Of 3 videos, none watched gives try_needed with 3, one gives breaks_left with 2, and two
    // give break_left. A piece that needs a single video gets break_left from the start, as that
    // test comes first.
    const std::string needed = left == 1                  ? Localize::Text("break_left")
                               : piece.videosWatched == 0 ? Localize::Text("try_needed", left)
                                                          : Localize::Text("breaks_left", left);
    return lent + "\n" + needed;
}
