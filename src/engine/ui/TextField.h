#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Style.h"
#include "engine/ui/Writing.h"

struct InputEvent;

/// A line that the player writes.
///
///     { "name": "search", "is": ["Panel", "TextField"], "kind": "chip", "hint": "@search", "height": 96 }
class TextField final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    std::string text; ///< writing it tells nobody; `Set` does
    std::string hint; ///< stands there while it is empty
    TextStyle letters{"body"};
    float padding = 36;
    int most = 100; ///< characters
    FIELDS(text, hint, letters, padding, most)

    Callback<const std::string&> onChanged; ///< on every edit, and when code sets another text
    Callback<> onDone;                      ///< the player pressed enter

    void Set(std::string text);
    void Focus();     ///< shows the caret, and the keyboard of a phone
    void ChooseAll(); ///< what is typed next takes the place of all that stands there
    void Leave();
    bool focused() const;

    void Draw(Painter& painter) const override;
    vec2 Wanted(float) const override { return {Rect::unset, 96}; }
    void Change(Look& look) const override { look.clips = true; }
    bool Takes(Pointer::Kind kind) const override { return kind == Pointer::Click; }
    void Take(const Pointer& pointer) override;

    /// What is typed goes to the focused one; a press anywhere else ends that. The next letter brings the focus back,
    /// as long as nothing covers the field. Tells whether a key belongs to its text.
    static bool Hear(const InputEvent& event);
    static void PressedAt(const Ref<SceneObject>& object);

private:
    void OnDisable() override;
    static void GoOnWriting(const InputEvent& event);
    void Edit(const InputEvent& event);
    void Insert(std::string_view typed);
    void Erase(size_t from, size_t count);
    void Move(size_t place); ///< the caret
    /// Where a place between two characters lies, from the start of the line.
    float PlaceOf(size_t character) const;
    std::string Shown() const;

    size_t caret = 0; ///< in characters
    bool isAllChosen = false;
    std::string composing{}; ///< what an input method has not finished yet
    Written laid;
};
