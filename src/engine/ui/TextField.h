#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Style.h"
#include "engine/ui/TextLayout.h"

struct InputEvent;

/// A line of text that the player can edit.
///
///     { "name": "search", "is": ["Panel", "TextField"], "kind": "chip", "hint": "@search_songs", "height": 96 }
class TextField final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    std::string text; ///< change it with `Set` to call `onChanged`
    std::string hint; ///< shown while the field is empty
    TextStyle letters{"body"};
    float padding = 36;
    int most = 100;        ///< maximum number of characters
    bool isSearch = false; ///< the first Escape clears the text, and only the next one closes the window
    FIELDS(text, hint, letters, padding, most, isSearch)

    Callback<const std::string&> onChanged; ///< called for every edit, and for changes by `Set`
    Callback<> onDone;                      ///< called when the player presses Enter

    void Set(std::string text); ///< also moves the caret to the end
    void Focus();               ///< shows the caret, and the keyboard on a phone
    void SelectAll();           ///< selects the text, so that typing replaces it
    void LoseFocus();
    bool hasFocus() const;

    void Draw(Painter& painter) const override;
    vec2 ContentSize(float) const override { return {Rect::unset, 96}; }
    void ChangeLook(Look& look) const override { look.clips = true; }
    bool Takes(Pointer::Kind kind) const override { return kind == Pointer::Click; }
    void Take(const Pointer& pointer) override;

    /// Sends keys to the focused field. If no field has the focus, typing a letter returns it to the last one, unless
    /// something covers that field. Returns true if the rest of the game should ignore the key.
    static bool HandleKey(const InputEvent& event);
    static void LoseFocusUnless(const Ref<SceneObject>& object);

private:
    void OnDisable() override;
    static void RegainFocus(const InputEvent& event);
    void Edit(const InputEvent& event);
    void ReportPlace() const;
    void Change(std::string text, size_t nextCaret);
    void Insert(std::string_view typed);
    void Erase(size_t from, size_t count);
    void MoveCaret(size_t place);
    /// Returns the distance from the start of the line to this character.
    float DistanceTo(size_t character) const;
    float DistanceToCaret() const;
    /// Returns how much of a long text is hidden before the start of the field. Only changes if the caret would
    /// otherwise be out of view.
    float HiddenWidth() const;
    bool isRightToLeft() const;
    std::string ShownText() const;

    size_t caret = 0; ///< number of characters before the caret
    bool isAllSelected = false;
    std::string composing{}; ///< text that the input method hasn't finished yet
    mutable float hiddenWidth = 0;
    CachedTextLayout layout;
};
