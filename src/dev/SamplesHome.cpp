/*
 * Shows the search for songs and the choice of one's own sound files, with fixed queries and
 * results. ShowSample reads SampleState(), fills the input field and adds rows to the scroll list
 * in the order they appear. Rows are filled by callbacks that hold their own copies of pointers,
 * so they don't depend on the locals of ShowSample. The close buttons work, and the backdrop of
 * the file window follows the scrolling in each frame.
 */
#include "data/PlayerAccount.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextField.h"
#include "home/DIYSongRows.h"
#include "home/ListRows.h"
#include "home/UISongItem.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

// Stand in for search and one's own music, until these are written.

namespace {

class SearchNothing final : public UIItemBase {
public:
    Ref<Image> mIcon;
    Ref<Text> mTitle, mInfo;
    FIELDS(mIcon, mTitle, mInfo)
};
SAMPLE(SearchNothing)

class SearchWnd final : public WindowBase<SearchWnd> {
public:
    Ref<TextField> mInputField;
    Ref<Button> mClearButton, mBtnClose;
    Ref<InfiniteScroll> scroll;
    FIELDS(mInputField, mClearButton, mBtnClose, scroll)

protected:
    void OnOpen() override {
        mBtnClose->onClick = [this] { Close(); };
    }
    void ShowSample() override {
        const bool finds = SampleState() != "nothing";
        mInputField->Set(finds ? "lant" : "xyz");
        mInputField->Focus();
        mClearButton->SetActive(true);
        // These belong to the account and not to the window, so the values remain after it closes.
        PlayerAccount::Level = 12;
        PlayerAccount::Gem = 1240;
        // Rows below are picked by position and unchecked; the highest is 11, so at least twelve
        // songs must be listed.
        const SongList all = SongTable::Instance().Listed();
        const auto add = [&](size_t i) {
            scroll->Add<UISongItem>([song = all[i]](UISongItem& card) { card.Show(*song); });
        };
        if (finds)
            add(5);
        else
            scroll->Add<SearchNothing>([](auto&) {});
        scroll->Add<UISongGroup>([](UISongGroup& row) { row.Show("@hot_songs"); });
        // These suggestions follow in both states. Song 5 is among them, so it appears twice when
        // the search finds it.
        for (size_t i : {4, 9, 5, 11, 1, 6, 2, 3}) add(i);
    }
};
SAMPLE(SearchWnd)

/// A sound file of the player's.
class DIYSongItem final : public UIItemBase {
public:
    Ref<Record> mRecord;
    Ref<Text> mSongName, mUnlockStateText;
    Ref<Button> mBtnEnter;
    FIELDS(mRecord, mSongName, mUnlockStateText, mBtnEnter)

    void Show(const std::string& name, const std::string& more) {
        // A leading '@' marks a reason why the file can't be used: "@own_song_short" turns the
        // line rose and disables the button, while a folder such as "Music" leaves it usable.
        const bool fails = more.starts_with('@');
        mRecord->Show(name);
        mSongName->text = name;
        mUnlockStateText->text = more;
        mUnlockStateText->colour = Style::Colour(fails ? "rose" : "mist");
        mBtnEnter->usable = !fails;
    }
};
SAMPLE(DIYSongItem)

/// The sound of a song on the horizon, with the ball on it.
class SongWave final : public UIItemBase {
public:
    Ref<Image> laid, mirrored;
    Ref<BallModel> ball;
    FIELDS(laid, mirrored, ball)

    void Show(float share) {
        constexpr std::array tops{48,  84,  44,  28,  68,  36, 24, 116, 132, 64,  96,  104, 20, 44,
                                  148, 116, 92,  164, 108, 20, 76, 128, 72,  124, 188, 88,  32, 96,
                                  68,  36,  132, 148, 60,  64, 84, 20,  24,  92,  72,  36,  52};
        // Share 0.42 of 41 bars gives bar 17. The cap keeps a share of 1 on the last bar, 40; a
        // share must not be negative, as it becomes an unsigned index.
        const auto bar = std::min(size_t(share * float(tops.size())), tops.size() - 1);
        // Counts the ball's own bar as filled, so even share 0 fills one bar of 41.
        laid->fill = mirrored->fill = float(bar + 1) / float(tops.size());
        int highest = 0;
        // The ball rests on the highest of its bar and the neighbours, so that it doesn't sink
        // into a taller one. At share 0.62 bar 25 is 88 high but bar 24 is 188, which puts the
        // ball at x 120, y 104. Bar 0 has no left neighbour, and subtracting there would wrap
        // round.
        for (size_t i = bar ? bar - 1 : 0; i <= std::min(bar + 1, tops.size() - 1); ++i)
            highest = std::max(highest, tops[i]);
        ball->object().position = {-480 + 24 * int(bar), highest - 84, 0};
    }
};
SAMPLE(SongWave)

class DIYSearchWnd final : public WindowBase<DIYSearchWnd> {
public:
    Ref<TextField> mInput;
    Ref<Button> mBtnClear, mBtnClose;
    Ref<InfiniteScroll> scroll;
    Ref<SongWave> mWave, mMakingWave;
    Ref<SceneObject> masker;
    Ref<Text> mMakingName;
    Ref<Panel> night;
    FIELDS(mInput, mBtnClear, mBtnClose, scroll, mWave, mMakingWave, masker, mMakingName, night)

protected:
    void OnOpen() override {
        mBtnClose->onClick = [this] { Close(); };
    }
    void OnFrame() override {
        // Darkens with the scroll offset, half at 150 and fully from 300. Any text in the field
        // makes it full at once.
        night->alpha = mInput->text.empty() ? glm::clamp(scroll->scroll().offset / 300, 0.0f, 1.0f) : 1;
    }
    void ShowSample() override {
        const auto& state = SampleState();
        const std::pair<const char*, const char*> files[] = {{"Late Train Home", "31,960"},
                                                             {"01 Grandma's Radio (live, 1998)", "Music / Tapes"},
                                                             {"Demo 4 (final final)", "Music / Band"},
                                                             {"Rain on Tin", "Music"},
                                                             {"track07", "Downloads"},
                                                             {"فيروز الشاطئ", "Music"},
                                                             {"Kitchen Session", "Music / Band"},
                                                             {"Voice memo 12", "@own_song_short"},
                                                             {"Waltz for the Neighbours", "Music"},
                                                             {"夜行列車", "Music"}};
        mWave->Show(state == "empty" ? 0 : 0.42f);
        // Leaves here, so an empty state gets neither the heading nor the files, and the field is
        // not focused.
        if (state == "empty")
            return scroll->Add<SearchNothing>([](SearchNothing& row) {
                row.mIcon->icon = "folder";
                row.mTitle->text = "@own_song_none";
                row.mInfo->text = "@own_song_none_info";
            });
        if (state == "typing") {
            mInput->Set("rain");
            mBtnClear->SetActive(true);
            scroll->paddingTop = 12;
        } else {
            scroll->Add<UISongGroup>([](UISongGroup& row) { row.Show("@own_song_pick"); });
        }
        mInput->Focus();
        // "ain" without its first letter matches both "Late Train Home" and "Rain on Tin", as
        // find() minds capitals. The rows copy pointers to literals, which outlive the array.
        for (auto& [name, more] : files)
            if (state != "typing" || std::string_view(name).find("ain") != std::string_view::npos)
                scroll->Add<DIYSongItem>([name, more](DIYSongItem& row) { row.Show(name, more); });
        // "making" first builds the usual list, then hides it behind the masker with a wave of its
        // own.
        if (state != "making") return;
        scroll->SetActive(false);
        masker->SetActive(true);
        mMakingWave->Show(0.62f);
        mMakingName->text = "Late Train Home";
    }
};
SAMPLE(DIYSearchWnd)

} // namespace
