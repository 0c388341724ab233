#pragma once
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"

#include <map>

/// A list of any length, with any mixture of rows. Only rows in view exist. Each kind of row is a template with its own
/// class.
///
///     { "name": "songs", "is": "InfiniteScroll", "top": 672, "gap": 24 }
///
///     songs->Clear();
///     songs->Add<TitleRow>([](TitleRow& row) { row.label->text = "@hot"; });
///     for (const SongData* song : hot) songs->Add<SongCard>([song](SongCard& card) { card.Show(*song); });
///
/// The function fills a row each time its entry comes into view. Rows are reused, so it must set everything.
/// `"sideways": true` places the rows side by side. Neighbouring rows can share a panel, and the list can load more
/// when the player pulls it past its end:
///
///     settings->BeginGroup("card");
///     settings->Add<ListRow>(…);
///     settings->EndGroup();
///     settings->OnPull = [this](InfiniteScroll::ScrollDirection) { LoadMore(); };
class InfiniteScroll final : public Control {
public:
    using Needs = ScrollRect;
    static constexpr bool allowsEmptyRefs = true;

    float gap = 24;                           ///< space between two rows
    float paddingTop = 0, paddingBottom = 24; ///< space before the first row and after the last
    FIELDS(gap, paddingTop, paddingBottom)

    /// Adds an entry at the end. Without a length, it is as long as its template.
    template <class Row, class Fill>
    void Add(Fill fill, float length = Rect::unset) {
        static const std::string name = Names::Readable(typeid(Row));
        Add(name, [fill = std::move(fill)](SceneObject& row) mutable { fill(*row.Get<Row>()); }, length);
    }
    /// Adds a row by the name of its class, for folders that can't include the class.
    void Add(const std::string& name, Function<void(SceneObject&)> fill = [](auto&) {}, float length = Rect::unset);
    /// Puts all rows added before `EndGroup` on one panel, which has this margin before its first row and after its
    /// last.
    void BeginGroup(std::string_view panelKind, float margin = 12);
    void EndGroup() { group = nullptr; }

    /// Moves the last `count` entries to the front. What the player sees stays in place.
    void ToFront(size_t count);

    /// Removes the entry that this row shows. The row itself may call this.
    void Remove(const SceneObject& row);
    /// Removes all entries. The list stays scrolled to the same position if the new list is long enough.
    void Clear();
    size_t count() const { return entries.size(); }

    /// Fills the rows in view again, after their data has changed.
    void Refresh();
    /// Scrolls this entry to the start of the view.
    void MoveTo(size_t entry, float seconds = 0.25f);

    enum ScrollDirection : int { Top, Bottom, Left, Right };
    Callback<ScrollDirection> OnPull; ///< called when the player lets go of the list far past one of its ends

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
        float margin, start = 0, length = 0;
        Ref<SceneObject> panel{};
    };
    struct Entry {
        Kind* kind;
        Function<void(SceneObject&)> fill;
        float length, start = 0;
        std::shared_ptr<Group> group;
        Ref<SceneObject> row{};
    };
    void OnCreate() override;
    void OnStart() override { OnLateFrame(); }
    void OnLateFrame() override;
    void PlaceEntries();
    void ShowRows();
    Ref<SceneObject> TakeRow(const Kind& kind);
    void ShowGroups();
    void ShowPull();
    void MoveRowTo(float start, Rect& row) const;
    float pulledPastEnd() const; ///< negative if the list is pulled past its beginning
    void Hide(Entry& entry);
    void Fill(const std::shared_ptr<Entry>& entry);

    std::vector<std::shared_ptr<Entry>> entries; ///< shared, because a row may change the list while it is being filled
    std::vector<std::shared_ptr<Entry>> cleared; ///< removed entries; new ones take over their rows
    std::map<std::string, Kind> kinds;
    std::vector<std::shared_ptr<Group>> groups;
    std::shared_ptr<Group> group; ///< the group that new entries are added to
    Ref<Rect> content;
    Ref<Text> pullLabel;
    bool isPlaced = false; ///< the rows match the entries
};
