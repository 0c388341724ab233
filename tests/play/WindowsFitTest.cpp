/*
 * Shows the game's windows in each language on three screen sizes and measures them without
 * drawing. Everything supplies the windows and their states, and the header of the text table
 * supplies the languages. For each one the test closes what was open, sets the date and the
 * player's riches, shows a sample and hands it to Check. Check sorts the controls into touch
 * targets and texts, asks WordsOf where the letters lie, and reports small or hidden targets, cut
 * words and overlaps.
 */
#include "content/Languages.h"
#include "core/Counters.h"
#include "data/PlayerAccount.h"
#include "data/SmallTables.h"
#include "data/SongRecord.h"
#include "dev/QuickStart.h"
#include "engine/render/Screen.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Touch.h"
#include "flow/LoadingWnd.h"
#include "support/Play.h"
#include "ui/NumberText.h"

namespace {

/// A text and where it is drawn.
struct Words {
    const std::string* text = nullptr;
    bool areCut = false;
    Area area{};
};

/// Half the width and height that letters visibly fill, as fractions of the text's size.
constexpr vec2 seenHalf{0.5f, 0.35f};

// Finds the visible area of a control's words by laying the text out again with the control's own
// style and room. Other kinds of control give a null text, which Check skips, and so do labels,
// buttons and toggles whose text is empty.
Words WordsOf(const Control& control) {
    if (auto* number = dynamic_cast<const NumberText*>(&control)) {
        const vec2 middle = control.rect().inCanvas().middle(), half = number->ContentSize(0) * seenHalf;
        return {&number->sign, false, Area{middle - half, middle + half}.ClippedTo(control.rect().inCanvas())};
    }
    const std::string* text = nullptr;
    const TextStyle* letters = nullptr;
    TextLayout::Room room{control.rect().size().x, TextLayout::Shrink};
    float align = 0.5f;
    if (auto* label = dynamic_cast<const Text*>(&control)) {
        text = &label->text;
        letters = label;
        room.ifLong = label->ifLong;
        // Turns an alignment of 0, 1 or 2 into 0, 0.5 or 1, the share of the free width that lies
        // left of the text. Buttons and toggles keep 0.5 and count as centred.
        align = float(label->align) / 2;
    } else if (auto* button = dynamic_cast<const Button*>(&control)) {
        text = &button->text;
        letters = &button->letters;
        room.width = button->roomForText();
    } else if (auto* toggle = dynamic_cast<const Toggle*>(&control)) {
        text = &toggle->text;
        letters = &toggle->letters;
    }
    if (!text || text->empty()) return {};
    const TextLayout whole(Text::Translated(*text), *letters, {}), laid(Text::Translated(*text), *letters, room);
    // Text of several lines that starts right to left is aligned from the other side, so 0 becomes
    // 1. A single line keeps its alignment.
    if (laid.lines.size() > 1 && laid.lines[0].isRightToLeft) align = 1 - align;
    // If the control is 300 wide and the text 200, then 100 is free: an alignment of 0 moves the
    // middle by -50, and 1 moves it by 50.
    const float free = control.rect().size().x - laid.size.x;
    const vec2 middle = control.rect().inCanvas().middle() + vec2(free * (align - 0.5f), 0),
               half = laid.size * seenHalf;
    // Text that was merely shrunk is as wide as its natural width times the scale. If 400 is
    // scaled by 0.5, a line of 200 is whole, but one narrower than 199 has lost letters. Text on
    // several lines is narrower anyway, so it isn't judged.
    return {
        text, laid.lines.size() == 1 && laid.size.x < whole.size.x * laid.scale - 1, {middle - half, middle + half}};
}

bool IsTarget(const Control& control) {
    auto* toggle = dynamic_cast<const Toggle*>(&control);
    const bool isPartOfButton = toggle && toggle->looks == Toggle::Switch;
    return !isPartOfButton && (control.Takes(Pointer::Click) || control.Takes(Pointer::Press));
}

/// Returns the part of `area` that isn't cut off by a list.
Area Seen(const Control& control, const Area& area) {
    // Rows that are scrolled out of sight would otherwise seem to overlap whatever lies next to
    // the list.
    auto list = control.object().Above<ScrollRect>();
    return list ? area.ClippedTo(list->rect().inCanvas()) : area;
}

/// Returns every window except the workshop, and the states in which some of them look different.
std::vector<std::string> Everything() {
    std::vector<std::string> all{"HalloweenPop", "WeaponPop", "ADFreeRewardPanel", "ADFreeRewardPanel:done"};
    for (auto& file : Files::List(Files::Assets("templates"), "*Wnd*.json")) all.push_back(file.stem());
    std::erase(all, "CheatWnd2");
    // The part before the colon is the name under which the window is found. ShowSample gets the
    // whole string.
    for (auto* state : {"MainUIWnd:hot",
                        "MainUIWnd:favourites",
                        "MainUIWnd:festival",
                        "MainUIWnd:making",
                        "SearchWnd:nothing",
                        "DIYSearchWnd:typing",
                        "DIYSearchWnd:making",
                        "DIYSearchWnd:empty",
                        "ShopWnd:looks",
                        "ShopWnd:offers",
                        "ShopWnd:level",
                        "GemNotEnoughWnd:enough",
                        "TryWeaponTipsWnd:lent",
                        "SettingWnd:links",
                        "RateUsWnd:chosen",
                        "RateUsWnd:thanks",
                        "ProfileWnd:new",
                        "ProfileWnd:name",
                        "OriginalRewardWnd:taken",
                        "GoldFillPopWnd:many",
                        "NewUserChooseWnd:time",
                        "NewUserChooseWnd:songs",
                        "CardRewardWnd:song",
                        "CardRewardWnd:ball",
                        "CardRewardWnd:prize",
                        "CardRewardWnd:songs",
                        "CardRewardWnd:tips",
                        "XmasGiftWnd:last",
                        "DailyTaskWnd:ready",
                        "DailyTaskWnd:over",
                        "ChristmasRankWnd:empty",
                        "SettlementWnd:festival",
                        "SettlementWndNew:festival",
                        "NightWnd:start",
                        "ReviveWnd:early",
                        "GemNotEnoughWnd:look",
                        "SettlementWndNew:first",
                        "LanternWnd:ended",
                        "LanternWnd:playing",
                        "BannerBgWnd:card",
                        "SettlementWndNew:lent",
                        "Sheet:songs",
                        "Sheet:cards"})
        all.emplace_back(state);
    return all;
}

/// Gives the player as much as they could save up in years.
void BeRich() {
    PlayerAccount::diamonds = 1234567;
    PlayerAccount::reviveCoins = 128;
    PlayerAccount::snowflakes = 12480;
    PlayerAccount::level = 60;
    for (auto* song : SongTable::Instance().Listed())
        for (auto* best : {&RecordOf(*song).best(), &RecordOf(*song).scoreToBeat}) *best = 104052940;
    Messages::UpdateResource();
}

// Takes the header row of the text table, from "Key" up to the line that begins with
// language_name, splits it at the tabs and drops the first column, which holds the keys.
std::vector<std::string> AllLanguages() {
    const std::string table = Files::Read("assets/texts/languages.txt").value();
    std::istringstream columns(table.substr(table.find("Key\t"), table.find("\nlanguage_name") - table.find("Key\t")));
    std::vector<std::string> languages;
    for (std::string one; std::getline(columns, one, '\t');) languages.push_back(one);
    languages.erase(languages.begin());
    return languages;
}

struct WindowsFit : Play, testing::WithParamInterface<std::string> {
    void Check(const SceneObject& window, const std::string& where) {
        const Rect::Frozen frozen;
        std::vector<std::pair<const Control*, Area>> targets, texts;
        for (auto& control : window.AllBelow<Control>()) {
            const Area area = control->rect().inCanvas();
            const std::string what = fmt::format("{}: \"{}\"", where, control->object().name);
            if (IsTarget(*control)) {
                // Targets must measure 96 both ways, with 0.1 to spare for rounding. This applies
                // to the whole control, not just to the part that a list leaves visible.
                EXPECT_GE(area.size().x, 95.9f) << what;
                EXPECT_GE(area.size().y, 95.9f) << what;
                const bool scrolls = bool(control->object().Above<ScrollRect>());
                EXPECT_TRUE(scrolls || area.ClippedTo(Canvas::Safe()) == area) << what << " is partly off the screen";
                // A Touch has to meet the rules above but may overlap other targets.
                if (!dynamic_cast<const Touch*>(&*control)) targets.emplace_back(&*control, Seen(*control, area));
            }
            const Words words = WordsOf(*control);
            if (!words.text) continue;
            EXPECT_FALSE(words.areCut) << what << " cuts off " << Text::Translated(*words.text);
            texts.emplace_back(&*control, Seen(*control, words.area));
        }
        // Targets are compared with targets and texts with texts, but not one with the other,
        // since a button's words lie on the button.
        for (auto* all : {&targets, &texts})
            for (size_t i = 0; i < all->size(); ++i)
                for (size_t other = 0; other < i; ++other) {
                    auto& [one, area] = (*all)[i];
                    auto& [before, taken] = (*all)[other];
                    const Area both = area.ClippedTo(taken);
                    // Excuses a control that sits directly on an earlier one. This works in one
                    // direction, so it counts on AllBelow giving parents before their children.
                    const bool isPart = one->object().parent() == &before->object();
                    if (isPart || both.size().x < 1 || both.size().y < 1) continue;
                    ADD_FAILURE() << where << ": \"" << one->object().name << "\" overlaps \"" << before->object().name
                                  << '"';
                }
    }
};

} // namespace

// Each language becomes a test named after its column. GoogleTest allows only letters, digits and
// underscores in such names, so the columns must keep to these.
INSTANTIATE_TEST_SUITE_P(In, WindowsFit, testing::ValuesIn(AllLanguages()), [](auto& info) { return info.param; });

TEST_P(WindowsFit, OnEveryScreen) {
    Store::Open(Files::Saves("songroad.db"));
    Counters::prepareWindowsShown = 1;
    QuickStart::Play(1007);
    ASSERT_TRUE(WaitUntil([] { return bool(WindowRegistry::Find("PrepareWnd")); }, 5)) << log;
    Wait(1);
    const auto windows = Everything();
    for (ivec2 size : {ivec2(1080, 1920), ivec2(1080, 2400), ivec2(1536, 2048)}) {
        Screen::Open({.size = size, .draws = false});
        Languages::current = GetParam();
        Languages::Load();
        for (auto& name : windows) {
            // Without a colon, find gives npos, which min turns into the length of the name. So
            // "ShopWnd:offers" gives 7 and leads to ShopWnd, while "LoadingWnd" gives 10 and stays
            // whole.
            const size_t colon = std::min(name.find(':'), name.size());
            // states such as "ShopWnd:offers" are only checked on one screen size
            if (colon < name.size() && size.y != 1920) continue;
            WindowRegistry::CloseAll();
            // December falls into the festival and November before it, so the windows are measured
            // both during it and outside it.
            Calendar::Set(Calendar::At(2026, size.y == 1920 ? 12 : 11, 10)); // at midnight, countdowns are longest
            BeRich();
            WindowRegistry::ShowSample(name);
            if (name != "Sheet:cards") BeRich(); // only the sheet of cards needs the amounts that its sample sets
            Wait(0.5f);
            const std::string where = fmt::format("{} {}", name, size.y);
            if (auto window = WindowRegistry::Find(name.substr(0, colon))) Check(window->object(), where);
            // LoadingWnd shows one tip at a time, so each tip in the table is put in and checked
            // in turn. The "@" marks a key to be translated.
            if (name != "LoadingWnd") continue;
            for (const TipData& tip : TipTable::Instance().Rows()) {
                LoadingWnd::Instance()->tip->text = "@" + tip.Tip;
                Check(LoadingWnd::Instance()->object(), where + ", " + tip.Tip);
            }
        }
    }
}
