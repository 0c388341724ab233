/*
 * Lets the player edit a line of text, with one focused field at a time. HandleKey passes events
 * to that field's Edit, and edits of `text` go through Change, which calls onChanged. The caret
 * counts characters, not bytes. Words that an input method is still composing stay in `composing`
 * and are joined to the text only for display and measuring. Losing the focus keeps
 * lastFocusedField, so that typing can bring the focus back. Distances run from the edge where the
 * text begins, which is the right one for right-to-left text.
 */
#include "engine/ui/TextField.h"

#include "engine/base/Global.h"
#include "engine/base/Letters.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/render/Screen.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Glyphs.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

#include <SDL_clipboard.h>
#include <SDL_keyboard.h>
#include <SDL_video.h>

REGISTER(TextField)

static Global<Ref<TextField>> focusedField, lastFocusedField;

bool TextField::hasFocus() const { return *focusedField == this; }

void TextField::Focus() {
    if (hasFocus()) return;
    *focusedField = *lastFocusedField = this;
    caret = Letters::Characters(text).size();
    SDL_StartTextInput();
}

void TextField::SelectAll() {
    Focus();
    isAllSelected = !text.empty();
}

void TextField::LoseFocus() {
    if (!hasFocus()) return;
    *focusedField = nullptr;
    composing.clear();
    isAllSelected = false;
}

/// Stops text input. Until then, it stays on even without the focus, because `RegainFocus` needs it.
void TextField::OnDisable() {
    LoseFocus();
    if (!*focusedField) SDL_StopTextInput();
}

void TextField::LoseFocusUnless(const Ref<SceneObject>& object) {
    if (auto field = *focusedField; field && object != &field->object()) field->LoseFocus();
}

/// Brings the focus back if the player goes on typing. A space doesn't count: it presses the selected button.
void TextField::RegainFocus(const InputEvent& event) {
    const bool isLetter = event.kind == InputEvent::Text
                              ? event.text != " "
                              : event.kind == InputEvent::KeyDown && event.key > SDLK_SPACE && event.key < SDLK_DELETE;
    const auto field = *lastFocusedField;
    // If something else is hit at the field's middle, such as an object covering it, the focus
    // isn't brought back.
    if (isLetter && field && Canvas::Hit(field->rect().inCanvas().middle()) == &field->object()) field->Focus();
}

bool TextField::HandleKey(const InputEvent& event) {
    if (!*focusedField) RegainFocus(event);
    const auto field = *focusedField;
    if (!field) return false;
    Guard(*field, "typing", [&] { field->Edit(event); });
    // Codes below 128 include letters, Backspace, Return and Delete. SDL gives the arrows, Home
    // and End larger codes, so these return false although Edit moves the caret.
    const bool edits = event.key > 0 && event.key < 128 && event.key != SDLK_ESCAPE && event.key != SDLK_TAB;
    // `field` is tested again because callbacks may have run in Edit. Escape counts only if the
    // focus is still there afterwards: clearing a search returns true, leaving the field returns
    // false.
    const bool isEscapeForText = event.key == SDLK_ESCAPE && field && field->hasFocus();
    return edits || isEscapeForText || event.key == SDLK_KP_ENTER;
}

void TextField::Set(std::string next) {
    const size_t end = Letters::Characters(next).size();
    Change(std::move(next), end);
}

// Text and caret are both set before onChanged, so the callback sees them in step. An equal text
// returns early, without a call and with the caret where it was.
void TextField::Change(std::string next, size_t nextCaret) {
    isAllSelected = false;
    if (next == text) return;
    text = std::move(next);
    caret = nextCaret;
    onChanged(text);
}

void TextField::Insert(std::string_view typed) {
    std::u32string all = Letters::Characters(isAllSelected ? "" : text), more = Letters::Characters(typed);
    if (more.empty()) return; // the clipboard may hold an image, which mustn't replace the selection
    std::ranges::replace_if(more, [](char32_t one) { return one < ' '; }, U' ');
    // Cuts what exceeds `most`: with 8 of 10 characters used, 5 pasted ones become 2. Without the
    // max, a text that is already too long would give a negative number, and so a huge size_t.
    more.resize(std::min(more.size(), size_t(std::max(most - int(all.size()), 0))));
    const size_t at = std::min(caret, all.size());
    all.insert(at, more);
    Change(Letters::Text(all), at + more.size());
}

void TextField::Erase(size_t from, size_t count) {
    std::u32string all = Letters::Characters(text);
    // Delete at the end of the text stops here. Beyond the end, `erase` would throw.
    if (from >= all.size()) return;
    all.erase(from, count);
    Change(Letters::Text(all), from);
}

void TextField::MoveCaret(size_t place) {
    caret = place;
    isAllSelected = false;
}

/// Tells the input method where the field is. Otherwise, its suggestions would cover the field in a search.
void TextField::ReportPlace() const {
    ivec2 window(0);
    SDL_GetWindowSize(Screen::Window(), &window.x, &window.y);
    const Area field = rect().inCanvas();
    const vec2 scale = vec2(window) / Canvas::Size(), size = field.size() * scale;
    // The canvas has its origin in the middle and y points up; the window starts at the top left
    // and y points down. With a canvas of 1000 x 2000 in a window of 500 x 1000, a field with
    // low.x -400 and high.y 600 has its corner at (50, 200).
    const vec2 corner = (Canvas::Size() / 2.0f + vec2(field.low.x, -field.high.y)) * scale;
    const SDL_Rect place{int(corner.x), int(corner.y), int(size.x), int(size.y)};
    SDL_SetTextInputRect(&place);
}

void TextField::Edit(const InputEvent& event) {
    const bool isControlHeld = Input::Held(SDLK_LCTRL) || Input::Held(SDLK_RCTRL);
    if (event.kind == InputEvent::Text) {
        if (isControlHeld && composing.empty()) return; // on Russian keyboards, Ctrl+V also types a letter
        composing.clear();
        return Insert(event.text);
    }
    if (event.kind == InputEvent::Composing) {
        composing = event.text;
        ReportPlace();
    }
    // While words are being composed, Backspace and the arrows belong to the input method and
    // mustn't change `text`.
    if (event.kind != InputEvent::KeyDown || !composing.empty()) return;
    const size_t length = Letters::Characters(text).size();
    // At either end, the comparison gives 0 and the caret stays. This also keeps the unsigned 0
    // from wrapping round.
    const size_t before = caret - (caret > 0), after = caret + (caret < length);
    switch (event.key) {
    case SDLK_BACKSPACE:
        if (isAllSelected) return Set("");
        if (caret > 0) Erase(caret - 1, 1);
        break;
    case SDLK_DELETE: return isAllSelected ? Set("") : Erase(caret, 1);
    case SDLK_LEFT: return MoveCaret(isRightToLeft() ? after : before);
    case SDLK_RIGHT: return MoveCaret(isRightToLeft() ? before : after);
    case SDLK_HOME: return MoveCaret(0);
    case SDLK_END: return MoveCaret(length);
    case SDLK_a:
        if (isControlHeld) SelectAll();
        break;
    // In a search, the first Escape clears the text and the next one leaves the field.
    case SDLK_ESCAPE: return isSearch && !text.empty() ? Set("") : LoseFocus();
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        if (!Input::Held(event.key)) onDone(); // the key may still be held from opening the window
        break;
    case SDLK_c:
    case SDLK_x:
        if (!isControlHeld || !isAllSelected) break;
        SDL_SetClipboardText(text.c_str());
        if (event.key == SDLK_x) Set("");
        break;
    case SDLK_v:
        if (char* copied = isControlHeld ? SDL_GetClipboardText() : nullptr) {
            Insert(copied);
            SDL_free(copied);
        }
        break;
    default: break;
    }
}

std::string TextField::ShownText() const {
    if (composing.empty()) return text;
    std::u32string all = Letters::Characters(isAllSelected ? "" : text);
    all.insert(std::min(caret, all.size()), Letters::Characters(composing));
    return Letters::Text(all);
}

bool TextField::isRightToLeft() const {
    const TextLayout& words = layout.Of(ShownText(), letters);
    return !words.lines.empty() && words.lines[0].isRightToLeft;
}

float TextField::DistanceTo(size_t character) const {
    const std::u32string all = Letters::Characters(ShownText());
    return TextLayout(Letters::Text(all.substr(0, std::min(character, all.size()))), letters, {}).size.x;
}

// Without the focus this is 0, which makes HiddenWidth 0 too, so the field shows the beginning of
// its text.
float TextField::DistanceToCaret() const {
    return hasFocus() ? DistanceTo(caret + Letters::Characters(composing).size()) : 0;
}

// Shifts the text no further than needed to keep the caret in view, starting from the last result.
// With room for 200 and a text 500 wide, a caret at 450 hides 250. Moving it to 300 still hides
// 250, and moving it to 100 hides 100. `end - room` lowers the result when the text gets shorter.
float TextField::HiddenWidth() const {
    const float room = rect().area().size().x - 2 * padding, place = DistanceToCaret();
    const float end = layout.Of(ShownText(), letters).size.x;
    return hiddenWidth = std::max({0.0f, place - room, std::min({hiddenWidth, place, end - room})});
}

void TextField::Take(const Pointer& pointer) {
    const float hidden = HiddenWidth(); // before the caret moves
    Focus();
    isAllSelected = false;
    const Area area = rect().area();
    const float x = (inverse(rect().ToCanvas()) * vec4(pointer.position, 0, 1)).x;
    // The distance into the whole text: 70 units from the edge, with a padding of 20 and 250
    // hidden, is 300.
    const float at = hidden - padding + (isRightToLeft() ? area.high.x - x : x - area.low.x);
    const size_t length = Letters::Characters(text).size();
    // Passes each character whose middle lies before the finger. For one that reaches from 100 to
    // 120, a tap at 112 puts the caret behind it, and a tap at 108 in front.
    for (caret = 0; caret < length && (DistanceTo(caret) + DistanceTo(caret + 1)) / 2 < at;) ++caret;
}

void TextField::Draw(Painter& painter) const {
    const Area area = rect().area();
    const std::string now = ShownText();
    const bool isEmpty = now.empty();
    const TextLayout& words = layout.Of(isEmpty ? Text::Translated(hint) : now, letters);
    const float room = area.size().x - 2 * padding;
    const bool isRightToLeft = !words.lines.empty() && words.lines[0].isRightToLeft; // the hint may be, too
    const float place = DistanceToCaret(), shift = HiddenWidth() * (isRightToLeft ? 1.0f : -1.0f);
    const float top = area.middle().y + words.size.y / 2, left = area.low.x + padding + shift;
    if (isAllSelected) {
        PanelKind mark;
        mark.fill = Style::Colour("cyan-low");
        const vec2 low(isRightToLeft ? left + room - words.size.x : left, top - words.size.y);
        DrawPanel(painter, {low, low + words.size}, mark);
    }
    Glyphs::DrawText(painter, words, letters, {left, top}, room, isRightToLeft ? 1 : 0,
                     isEmpty ? Style::Colour("haze") : letters.colour);
    // The caret blinks: it shows for the first 0.6 of each second.
    if (!hasFocus() || std::fmod(Time::real, 1.0) > 0.6) return;
    PanelKind line;
    // Typing replaces a selected text, so the limit doesn't count then.
    const bool isFull = !isAllSelected && Letters::Characters(text).size() >= size_t(most);
    line.fill = Style::Colour(isFull ? "rose" : "cyan");
    const vec2 at(isRightToLeft ? left + room - place : left + place, area.middle().y);
    DrawPanel(painter, {at - vec2(2, letters.size * 0.6f), at + vec2(2, letters.size * 0.6f)}, line);
}
