/*
 * Shows the windows for gifts, greetings and song choice in fixed states. ShowSample picks a state
 * by SampleState(), builds reward data or a short list of songs, and passes these to cards, which
 * set their own pictures and texts. Songs come through Song(), which gives access to the table's
 * entries, and Add() turns a list of them into rows. Where songs are unlocked, this happens before
 * the cards are filled. Several cards only ever switch parts one way, so they are meant to be
 * filled once.
 */
#include "content/Localize.h"
#include "content/SpriteManager.h"
#include "data/PlayerAccount.h"
#include "engine/base/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Touch.h"
#include "home/UISongItem.h"
#include "ui/InfiniteScroll.h"
#include "ui/Present.h"
#include "ui/SongSleeve.h"
#include "ui/UIBaseIcon.h"
#include "ui/WindowBase.h"

// Stand in for gifts and greetings, until these are written.

namespace {

// The id must be in the table, as the result is dereferenced unchecked. Callers get a reference to
// the entry and not a copy, so SetUnLock() changes the song itself.
SongData& Song(int id) { return *SongTable::Instance().GetItem(id); }

// Each row keeps the pointer to its song and nothing of `songs`. The list may thus be a local of
// the caller, but the songs must outlive the rows.
void Add(InfiniteScroll& list, const SongList& songs) {
    for (auto* song : songs) list.Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
}

class BackWnd final : public WindowBase<BackWnd, WindowKind::Cover> {
public:
    Ref<UISongItem> songItem;
    Ref<BallModel> ball;
    Ref<Button> btnPlay, btnClose;
    FIELDS(songItem, ball, btnPlay, btnClose)

protected:
    void ShowSample() override {
        // Unlocked before Show, so that the card is filled from the unlocked song.
        Song(1004).SetUnLock();
        songItem->Show(Song(1004));
        // Calls the card's click handler directly, in place of a tap. It comes after Show, which
        // gives the card its song.
        songItem->OnClickTryPlay();
        ball->ball = "fox";
    }
};
SAMPLE(BackWnd)

/// One of three presents.
class RewardIconItem final : public UIItemBase {
public:
    Ref<Present> background;
    Ref<SceneObject> iconRoot, take, collected;
    Ref<Pop> opened;
    Ref<Text> nameText, infoText;
    Ref<Button> tapArea;
    FIELDS(background, iconRoot, take, collected, opened, nameText, infoText, tapArea)

    void SetIconData(const RewardIconData& data) {
        nameText->text = "@" + data.mName;
        infoText->text = data.mInfo;
        Create<UIBaseIcon>(iconRoot)->SetIconData(data, 196);
        background->Open();
    }
    // To be called on all three presents once one is chosen: each loses its take mark, the chosen
    // one plays its effect and the others fade to 0.3. There is no way back to the untaken look.
    void ShowTaken(bool isThis) {
        take->SetActive(false);
        collected->SetActive(isThis);
        if (isThis)
            opened->Play();
        else
            group().alpha = 0.3f;
    }
};
SAMPLE(RewardIconItem)

class OriginalRewardWnd final : public WindowBase<OriginalRewardWnd, WindowKind::Cover> {
public:
    Ref<Text> title, hint;
    std::array<Ref<SceneObject>, 3> icon;
    Ref<Button> btnTakeAll, btnClose;
    FIELDS(title, hint, icon, btnTakeAll, btnClose)

protected:
    void ShowSample() override {
        const bool taken = SampleState() == "taken";
        // One reward for each slot in `icon`, matched by index; a further slot would need a
        // further entry.
        const RewardIconData all[] = {{Reward::Diamonds, 300}, {Reward::ReviveCoins, 3}, RewardIconData(Song(1006))};
        title->text = "@first_reward";
        for (size_t i = 0; i < icon.size(); ++i) {
            auto item = Create<RewardIconItem>(icon[i]);
            item->SetIconData(all[i]);
            // Puts the author in place of the name that SetIconData has just written, so it has to
            // follow that call.
            if (i == 2) item->nameText->text = Song(1006).Author;
            // The middle present, with the three revive coins, plays the chosen one.
            if (taken) item->ShowTaken(i == 1);
        }
        // The window can be closed only after a present is taken; until then the hint stands
        // instead.
        btnClose->SetActive(taken);
        hint->SetActive(!taken);
    }
};
SAMPLE(OriginalRewardWnd)

class MoreHotSongsWnd final : public WindowBase<MoreHotSongsWnd, WindowKind::Cover> {
public:
    Ref<CoverFan> covers;
    Ref<Text> mTitleText;
    Ref<InfiniteScroll> mCardRoot;
    Ref<Button> mAdButton, mCloseButton;
    FIELDS(covers, mTitleText, mCardRoot, mAdButton, mCloseButton)

protected:
    void ShowSample() override {
        // The same list feeds the fan of covers and the rows, which keeps their order alike.
        const SongList songs{&Song(1010), &Song(1012), &Song(1004), &Song(1011), &Song(1009)};
        mTitleText->text = "@hot_songs_more";
        covers->Show(songs);
        Add(*mCardRoot, songs);
    }
};
SAMPLE(MoreHotSongsWnd)

/// A kind of music, as the picture of an evening.
class StyleCard final : public UIItemBase {
public:
    Ref<Image> picture;
    Ref<Text> label;
    Ref<SceneObject> selected, unselected;
    FIELDS(picture, label, selected, unselected)

    void Show(std::string_view cover, std::string text, bool on) {
        picture->sprite = SpriteManager::GetCover(cover);
        label->text = std::move(text);
        selected->SetActive(on);
        unselected->SetActive(!on);
    }
};
SAMPLE(StyleCard)

class AnswerCard final : public UIItemBase {
public:
    Ref<Image> picture;
    Ref<Text> label;
    FIELDS(picture, label)
};
SAMPLE(AnswerCard)

class NewUserChooseWnd final : public WindowBase<NewUserChooseWnd, WindowKind::Cover> {
public:
    std::array<Ref<Panel>, 3> step;
    Ref<SceneObject> panel1, panel2, panel3, styles, answers, styleHint;
    Ref<Button> btnNext, btnAny, btnPlay;
    Ref<SongSleeve> heard;
    Ref<InfiniteScroll> choosesong_scroll;
    FIELDS(step, panel1, panel2, panel3, styles, answers, styleHint, btnNext, btnAny, btnPlay, heard, choosesong_scroll)

protected:
    void OnOpen() override { CanvasLayer = UILayer::Guide; }
    void ShowSample() override {
        // Index of the current page: "time" is 1, "songs" is 2, and anything else falls back to 0.
        const size_t now = SampleState() == "time" ? 1 : SampleState() == "songs" ? 2 : 0;
        const Ref<SceneObject> panels[] = {panel1, panel2, panel3};
        for (size_t i = 0; i < step.size(); ++i) {
            // Marks the pages passed as well as the current one. For "time" the steps are cyan,
            // cyan, off, while only panel2 is visible.
            step[i]->fill = i <= now ? "cyan" : "off";
            panels[i]->SetActive(i == now);
        }
        constexpr const char* kinds[][2] = {{"moons", "@style_evening"},  {"waves", "@style_sea"},
                                            {"umbrellas", "@style_rain"}, {"pines", "@style_woods"},
                                            {"tunnel", "@style_drive"},   {"rooftops", "@style_roofs"}};
        // The string_view makes this a comparison of characters; two plain char pointers would be
        // compared by address. Just the "waves" card comes out as selected.
        for (auto& [cover, text] : kinds)
            Create<StyleCard>(styles)->Show(cover, text, cover == std::string_view("waves"));
        // With a style already selected, the hint gives way to the next button.
        styleHint->SetActive(false);
        btnNext->SetActive(true);
        constexpr const char* times[][2] = {
            {"comet", "@time_song"}, {"kite", "@time_while"}, {"lamps", "@time_evening"}};
        for (auto& [cover, text] : times) {
            auto answer = Create<AnswerCard>(answers);
            answer->picture->sprite = SpriteManager::GetCover(cover);
            answer->label->text = text;
        }
        const SongList songs{&Song(1008), &Song(1007), &Song(1001)};
        // The songs are unlocked before `heard` and the rows are filled from them.
        for (auto* song : songs) song->SetUnLock();
        heard->Show(*songs[0]);
        Add(*choosesong_scroll, songs);
    }
};
SAMPLE(NewUserChooseWnd)

/// A song on a prize card.
class CardRewardSongTryPlay final : public UIItemBase {
public:
    Ref<Image> cover;
    FIELDS(cover)
};
SAMPLE(CardRewardSongTryPlay)

class RewardCard final : public UIItemBase {
public:
    Ref<Image> light, back;
    Ref<Panel> face;
    Ref<SceneObject> iconRoot, glow;
    Ref<CardRewardSongTryPlay> song;
    Ref<Text> itemName, info;
    Ref<Button> btnCard, btnVideo;
    FIELDS(light, back, face, iconRoot, glow, song, itemName, info, btnCard, btnVideo)

    enum Quality { Normal, Middle, High };
    // Turns a card from its back to its face. Meant for a card not turned before: the picture and
    // tint of a high prize are not reset, and each call for anything but a song creates another
    // icon.
    void Turn(Quality quality, const RewardIconData& data, std::string name, std::string line, std::string action) {
        // Indexed by Quality, so the colours must stay in the order of the enum.
        constexpr const char* colours[] = {"cyan", "lilac", "gold"};
        back->SetActive(false);
        face->SetActive(true);
        face->edge = Style::Colour(colours[quality]);
        light->SetActive(true);
        light->colour = face->edge;
        if (quality == High) {
            // A high prize gets its own warm picture, so the tint set just above is replaced by
            // the default colour.
            light->sprite = Texture::Named("backdrops/light-warm");
            light->colour = Colour();
        }
        // A song shows its cover on the song card, without the glow; every other reward gets an
        // icon with the glow behind it.
        const bool isSong = data.mIconType == Reward::Song;
        song->SetActive(isSong);
        glow->SetActive(!isSong);
        if (isSong)
            song->cover->sprite = SpriteManager::GetCover(data.mIconImgName);
        else
            Create<UIBaseIcon>(iconRoot)->SetIconData(data, 300);
        itemName->text = std::move(name);
        info->text = std::move(line);
        btnCard->text = std::move(action);
        btnVideo->SetActive(data.mIconType == Reward::Diamonds);
        // The video button offers five times the amount, so 100 diamonds read "+500". The text is
        // set for every reward, but the button is visible for diamonds only.
        btnVideo->text = fmt::format("+{}", 5 * data.mNum);
    }
};
SAMPLE(RewardCard)

class CardRewardBigPrizePanel final : public UIItemBase {
public:
    Ref<Text> weaponName, buffText;
    Ref<Button> btnEquip, btnClose;
    FIELDS(weaponName, buffText, btnEquip, btnClose)
};
SAMPLE(CardRewardBigPrizePanel)

class CardRewardSongCardPanel final : public UIItemBase {
public:
    Ref<CoverFan> covers;
    Ref<Text> title;
    Ref<InfiniteScroll> scroll;
    Ref<Button> btnClose;
    FIELDS(covers, title, scroll, btnClose)
};
SAMPLE(CardRewardSongCardPanel)

class CardRewardTipsPanel final : public UIItemBase {
public:
    std::array<Ref<Pop>, 5> page;
    Ref<SceneObject> end0;
    Ref<Touch> btnNext;
    FIELDS(page, end0, btnNext)
};
SAMPLE(CardRewardTipsPanel)

class CardRewardWnd final : public WindowBase<CardRewardWnd, WindowKind::Cover> {
public:
    Ref<SceneObject> box, diamondCounter, hintText;
    Ref<RewardCard> mainCard;
    std::array<Ref<RewardCard>, 3> sideCard;
    std::array<Ref<Button>, 3> tapArea;
    Ref<Button> btnOpenAll, btnTips, btnClose;
    Ref<CardRewardBigPrizePanel> bigPrize;
    Ref<CardRewardSongCardPanel> songCards;
    Ref<CardRewardTipsPanel> tips;
    FIELDS(box, diamondCounter, hintText, mainCard, sideCard, tapArea, btnOpenAll, btnTips, btnClose, bigPrize,
           songCards, tips)

protected:
    void OnOpen() override { CanvasLayer = UILayer::Guide; }
    void ShowSample() override {
        const auto& state = SampleState();
        const RewardIconData fox(*WeaponTable::Instance().GetItem(4027));
        // Looked up by name, so the counter in the layout must have a child "count" that carries a
        // Text.
        diamondCounter->Find("count")->Get<Text>()->text = "1,340";
        // States other than "song" and "ball" all turn the main card to 100 diamonds, including
        // those that hide the box below.
        if (state == "song")
            mainCard->Turn(RewardCard::High, RewardIconData(Song(1008)), Song(1008).Name, Song(1008).Author, "@play");
        else if (state == "ball")
            mainCard->Turn(RewardCard::Middle, fox, "@ball_4027", "@buff_score_1", "@equip_and_play");
        else
            mainCard->Turn(RewardCard::Normal, {Reward::Diamonds, 100}, "+100", "@diamonds",
                           Localize::Name("take", 100));
        // The empty state is the one before any choice: it shows the hint, and the others show the
        // button that opens all.
        hintText->SetActive(state.empty());
        btnOpenAll->SetActive(!state.empty());
        // The box makes room for whichever of the three panels is open.
        box->SetActive(state != "prize" && state != "songs" && state != "tips");
        bigPrize->SetActive(state == "prize");
        bigPrize->weaponName->text = "@ball_4027";
        bigPrize->buffText->text = "@buff_score_1";
        songCards->SetActive(state == "songs");
        if (state == "songs") {
            const SongList songs{&Song(1010), &Song(1004), &Song(1009)};
            for (auto* song : songs) song->SetUnLock();
            songCards->title->text = "@song_pack_3";
            songCards->covers->Show(songs);
            Add(*songCards->scroll, songs);
        }
        tips->SetActive(state == "tips");
        // What follows belongs to the tips alone; steps for another state must go above this line.
        if (state != "tips") return;
        // Plays all five lines at once and shows the end mark, without waiting for taps on
        // btnNext.
        for (auto& line : tips->page) line->Play();
        tips->end0->SetActive(true);
    }
};
SAMPLE(CardRewardWnd)

} // namespace
