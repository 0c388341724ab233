#pragma once
#include "engine/base/Names.h"
#include "engine/ui/Control.h"

#include <optional>

/// The base of everything that has a template of the same name: cards, rows, bars and windows.
///
///     /// A song in a list.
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

    /// Returns the group that can fade the whole item or turn it grey.
    Group& group() { return object().GetOrAdd<Group>(); }
    /// Without `seconds`, it fades as fast as usual.
    Ref<Tween> Fade(float alpha, std::optional<float> seconds = {});

private:
    static Ref<SceneObject> Make(std::string_view name, const Ref<SceneObject>& parent);
};
