#pragma once
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"

#include <map>

/// A list of any length, of any mixture of rows. Only those in view exist. Each kind of row is a template with a class
/// of its own.
///
///     { "name": "songs", "is": "InfiniteScroll", "top": 672, "gap": 24 }
///
///     songs->Clear();
///     songs->Add<TitleRow>([](TitleRow& row) { row.label->text = "@hot"; });
///     for (const SongData* song : hot) songs->Add<SongCard>([song](SongCard& card) { card.Show(*song); });
///
/// The function fills a row whenever its entry comes into view: the same object has shown another one before.
/// With `"sideways": true` they stand side by side. Neighbours can stand on a panel of their own, and who pulls the
/// list over an end can get more of it:
///
///     settings->BeginGroup("card");
///     settings->Add<ListRow>(…);
///     settings->EndGroup();
///     settings->OnPull = [this](InfiniteScroll::ScrollDirection) { LoadMore(); };
class InfiniteScroll final : public Control {
public:
    using Needs = ScrollRect;
    static constexpr bool allowsEmptyRefs = true;

    float gap = 24;                           ///< between two rows
    float paddingTop = 0, paddingBottom = 24; ///< before the first and behind the last
    FIELDS(gap, paddingTop, paddingBottom)

    /// An entry behind the others. Without a length it is as long as its template.
    template <class Row, class Fill>
    void Add(Fill fill, float length = Rect::unset) {
        static const std::string name = Names::Readable(typeid(Row));
        Add(name, [fill = std::move(fill)](SceneObject& row) mutable { fill(*row.Get<Row>()); }, length);
    }
    /// A row whose class stands further down than the owner of the list, by its name.
    void Add(const std::string& name, Function<void(SceneObject&)> fill = [](auto&) {}, float length = Rect::unset);
    void BeginGroup(std::string_view panelKind, float margin = 12);
    void EndGroup() { group = nullptr; }

    /// The last entries, so many, become the first. What is seen stays in its place.
    void ToFront(size_t count);

    /// Takes out the entry that this row shows. The row itself may ask for it.
    void Remove(const SceneObject& row);
    /// The place in the list stays, as long as what comes next is long enough.
    void Clear();
    size_t count() const { return entries.size(); }

    /// Fills the rows in view again: something has changed.
    void Refresh();
    /// Brings an entry to where the list begins.
    void MoveTo(size_t entry, float seconds = 0.25f);

    enum ScrollDirection : int { Top, Bottom, Left, Right };
    Callback<ScrollDirection> OnPull; ///< let go far over that end; without it the list only springs back

    ScrollRect& scroll() const { return *object().Get<ScrollRect>(); }
    bool Takes(Pointer::Kind kind) const override { return kind == Pointer::DragEnd && OnPull; }
    void Take(const Pointer& pointer) override;

private:
    struct Kind {
        std::string name;
        float length = 0;
    };
    struct Group {
        std::string panelKind;
        float margin, from = 0, length = 0;
        Ref<SceneObject> panel{};
    };
    struct Entry {
        Kind* kind;
        Function<void(SceneObject&)> fill;
        float length, from = 0;
        std::shared_ptr<Group> group;
        Ref<SceneObject> row{};
    };
    void OnCreate() override;
    void OnStart() override { OnLateFrame(); }
    void OnLateFrame() override;
    void PlaceEntries();
    void ShowRows();
    void ShowGroups();
    void ShowPull();
    void PutAt(float from, Rect& row) const;
    float pulled() const; ///< how far over an end: below 0 over the first one
    void Hide(Entry& entry);
    void Fill(const std::shared_ptr<Entry>& entry);

    std::vector<std::shared_ptr<Entry>> entries; ///< shared, for a row may change the list while it is filled
    std::map<std::string, Kind> kinds;
    std::vector<std::shared_ptr<Group>> groups;
    std::shared_ptr<Group> group; ///< of what is being added
    Ref<Rect> content;
    Ref<Text> pullLabel;
    bool isPlaced = false; ///< since the last change of the entries
};
