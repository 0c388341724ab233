#pragma once
#include "engine/base/Names.h"
#include "engine/ui/Control.h"

/// A piece of the interface with a template of its own name: cards, rows, bars, and windows too.
///
///     /// One song of a list.
///     class SongCard final : public UIItemBase {
///     public:
///         Ref<Text> songName;
///         FIELDS(songName)
///
///         void Show(const SongData& song) { songName->text = song.Name; }
///     };
///
///     UIItemBase::Create<SongCard>(page)->Show(song);
class UIItemBase : public Control {
public:
    static constexpr bool allowsEmptyRefs = false;

    template <class Item>
    static Ref<Item> Create(const Ref<SceneObject>& parent) {
        return Make(Names::Readable(typeid(Item)), parent)->template Get<Item>();
    }

    /// Alpha and grey of the whole piece.
    Group& group() { return object().GetOrAdd<Group>(); }
    Ref<Tween> Fade(float alpha);

private:
    static Ref<SceneObject> Make(std::string_view name, const Ref<SceneObject>& parent);
};
