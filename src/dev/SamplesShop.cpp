/*
 * Fills the shop's windows, cards and pop-ups with fixed sample content. SampleState picks the
 * variant of a window, and ShowSample writes texts, models and visibility straight into the
 * referenced parts. ShopWnd sets sample PlayerAccount values, creates groups under its page and
 * then cards inside each group's grid. Balls, blocks and ornaments share EquipCard, where a short
 * text decides which buttons and marks appear. The account values have to be set before the cards
 * are made, because cards read them while being filled. Buttons are shown or hidden here but get
 * no handlers.
 */
#include "content/DailySongs.h"
#include "content/Localize.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "data/ShopTable.h"
#include "engine/base/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Toggle.h"
#include "home/UIMainMenu.h"
#include "home/UISongItem.h"
#include "shop/ComWeapon.h"
#include "ui/PodiumBall.h"
#include "ui/WindowBase.h"
#include "world/ShopModels.h"

#include <fmt/format.h>

#include <algorithm>

// Stand in for the shop and its offers, until these are written.

namespace {

/// A ball, blocks or an ornament. What can be done with it is told in words: "use", "in use", "improve", "3400",
/// "8000 try", "video", "1/3", "take", "level 16", "festival", "unknown". With a time behind a bar it is lent.
class EquipCard : public UIItemBase {
public:
    Ref<Panel> light, rank;
    Ref<BallModel> weaponObj;
    // Switched on by ShowBlocks, which hides weaponObj in exchange. ShowBall and ShowOrnament work
    // with weaponObj and leave this one as the layout has it.
    Ref<BlockModel> blockObj;
    Ref<Text> rankText, buffText, nameText, requirementText;
    Ref<Image> buffIcon, checkMark;
    Ref<SceneObject> buffPanel, usedMark, requirement, unknownText, dot;
    Ref<UITryTime> tryTime;
    Ref<Button> btnEquip, btnCost, btnAds, btnTryAd, btnBuffUp, btnChristmas, btnClaim;
    FIELDS(light, rank, weaponObj, blockObj, rankText, buffText, nameText, requirementText, buffIcon, checkMark,
           buffPanel, usedMark, requirement, unknownText, dot, tryTime, btnEquip, btnCost, btnAds, btnTryAd, btnBuffUp,
           btnChristmas, btnClaim)

    void ShowBall(int id, std::string_view way) {
        // The id has to exist in WeaponTable, since the result is dereferenced at once. ShowBlocks
        // and ShowOrnament ask the same of their own tables.
        const WeaponData& ball = *WeaponTable::Instance().GetItem(id);
        weaponObj->ball = ball.Model();
        // Tall looks are shrunk to fit, small ones are not enlarged. A reach.y of 1.2 or less
        // keeps the scale at 78, while 1.6 gives 78 * 0.75 = 58.5.
        weaponObj->object().scale = vec3(78 * std::min(1.0f, 1.2f / BallLook::Named(ball.Model())->reach.y));
        nameText->text = Localize::Name(ball.Name);
        ShowRank(ball.SkinRank);
        ShowBuff(ball.BuffList);
        // This comes last because "unknown" ends in Hide, which has to replace the name and switch
        // off the rank and buff panels filled just above.
        ShowWay(way);
    }
    void ShowBlocks(int id, std::string_view way) {
        const BlockData& block = *BlockTable::Instance().GetItem(id);
        weaponObj->object().SetActive(false);
        blockObj->object().SetActive(true);
        // The Info text has to be the name of a BlockSet, as the result of the search is used
        // unchecked.
        blockObj->blocks = *Names::Find<BlockSet>(block.Info);
        // Three hues go round by id: Default gives 0, the next two give 1 and 2, and the one after
        // them gives 0 again.
        blockObj->hue = (id - BlockData::Default) % 3;
        if (way == "in use") blockObj->every = 2;
        nameText->text = Localize::Name(block.Name);
        // Blocks get no ShowRank or ShowBuff call, so both panels are put away instead of keeping
        // whatever the layout holds.
        rank->SetActive(false);
        buffPanel->SetActive(false);
        ShowWay(way);
    }
    void ShowOrnament(int id, const std::string& ball, std::string_view way) {
        const ShopSkinData& skin = *ShopSkinTable::Instance().ByProduct(id);
        // The caller chooses the ball that models the ornament; the table row supplies just what
        // it wears and the name.
        weaponObj->ball = ball;
        weaponObj->wears = skin.prefabName;
        nameText->text = Localize::Name(skin.Title);
        ShowWay(way);
        // The rest corrects ShowWay and so must follow it: for "in use" ShowWay turns usedMark on
        // and checkMark off, while a worn ornament shows the reverse, plus btnUnequip. The
        // comparison is with the whole text, a time behind a bar included.
        if (way != "in use") return;
        usedMark->SetActive(false);
        checkMark->SetActive(true);
        object().Find("btnUnequip")->SetActive(true);
    }

private:
    void ShowRank(const std::string& letter) {
        // Letters other than S and A share one look: white text, the "off" fill and the "rank-B"
        // glow.
        const bool isS = letter == "S", isA = letter == "A";
        rankText->text = letter;
        rankText->colour = Style::Colour(isS || isA ? "ink" : "white");
        rank->fill = isS ? "gold" : isA ? "lilac" : "off";
        light->glow = isS ? "rank-S" : isA ? "rank-A" : "rank-B";
    }
    void ShowBuff(const std::string& id) {
        // The row is the buff id less 6001, so the order of the rows matters: id 6003 gives row 2,
        // the lilac gem with "+10%".
        constexpr const char* signs[][3] = {
            {"coin", "rose", "+1"}, {"side", "cyan", "+5%"},    {"gem", "lilac", "+10%"}, {"cup", "gold", "+10%"},
            {"spark", "cyan", "3"}, {"blocks", "cyan", "+10%"}, {"heart", "rose", "+1"}};
        buffPanel->SetActive(!id.empty());
        // A ball without a buff leaves before std::stoi, which throws on text that holds no
        // number.
        if (id.empty()) return;
        // The id must lie between 6001 and 6007, as the index is not checked. A new buff needs its
        // row added first.
        const auto& [icon, colour, text] = signs[size_t(std::stoi(id) - 6001)];
        buffIcon->icon = icon;
        buffIcon->colour = Style::Colour(colour);
        buffText->text = text;
    }
    void ShowWay(std::string_view way) {
        // "in use|24:31" shows the time 24:31 and goes on as plain "in use". The time is read
        // before way is cut short, and the cut comes before the comparisons below, which need the
        // bare words.
        if (const size_t bar = way.find('|'); bar != way.npos) {
            tryTime->SetActive(true);
            tryTime->timeText->text = way.substr(bar + 1);
            way = way.substr(0, bar);
        }
        // A ball that can be improved counts as used, so it hops and gets the same panel; the
        // marks and btnBuffUp tell the two apart. Ways other than these two and "use" get the
        // locked panel, even "take".
        const bool used = way == "in use" || way == "improve";
        object().Get<Panel>()->kind = used ? "ball-used" : way == "use" ? "ball-owned" : "ball-locked";
        weaponObj->hops = used;
        usedMark->SetActive(way == "in use");
        checkMark->SetActive(way == "improve");
        btnBuffUp->SetActive(way == "improve");
        btnEquip->SetActive(way == "use");
        btnAds->SetActive(way == "video");
        btnClaim->SetActive(way == "take");
        btnChristmas->SetActive(way == "festival");
        dot->SetActive(way == "festival");
        requirement->SetActive(way.starts_with("level"));
        // The number starts at character 6, after "level" and its space, so "level 16" passes on
        // "16".
        if (way.starts_with("level")) requirementText->text = Localize::Name("level_needed", way.substr(6));
        // A leading digit means a price unless there is a slash: "3400" and "8000 try" are prices,
        // "1/3" counts tries. The way must hold at least one character, since the first is read
        // without a check.
        const bool costs = isdigit(way[0]) && way.find('/') == way.npos, tries = way.find('/') != way.npos;
        btnCost->SetActive(costs);
        // std::stoi stops at the first character that is not part of the number, so "8000 try"
        // gives 8000. It does not take a view, hence the copy into a string.
        if (costs) ShowPrice(std::stoi(std::string(way)), way.ends_with("try"));
        // Shown without a price for "1/3", and next to one for "8000 try".
        btnTryAd->SetActive(tries || way.ends_with("try"));
        // Works by position: "1/3" gives "1" and, past the slash, "3". The count before the slash
        // must therefore be a single digit.
        if (tries) btnTryAd->text = Localize::Name("try", way.substr(0, 1), way.substr(2));
        if (way == "unknown") Hide();
    }
    void ShowPrice(int price, bool besideTry) {
        btnCost->text = Format("{0:#,0}", price);
        // With 1240 gems a price of 900 becomes "secondary" and 2500 becomes "glass"; a price
        // equal to the balance still counts as affordable. Gem is read once, so a later change
        // does not recolour the card.
        btnCost->fill = price <= PlayerAccount::Gem ? "secondary" : "glass";
        if (!besideTry) return;
        btnCost->letters = "strong";
        // The try button gives up width and padding because the price stands beside it. A card
        // with tries alone returns above and keeps the layout's size.
        btnTryAd->rect().width = 96;
        btnTryAd->padding = 0;
    }
    void Hide() {
        // The model is not switched off, just flagged, while the name gives way to a text that is
        // the same for all unknown balls.
        weaponObj->unknown = true;
        nameText->text = "@unknown_ball";
        unknownText->SetActive(true);
        buffPanel->SetActive(false);
        rank->SetActive(false);
    }
};
// Both types add nothing to EquipCard. They give ball and block cards a type apart from ornament
// cards, for SAMPLE and Create to name. The groups and offer cards further down are split the same
// way.
class UIEquItem final : public EquipCard {};
class UIShopSkinItem final : public EquipCard {};
SAMPLE(UIEquItem)
SAMPLE(UIShopSkinItem)

class EquipGroup : public UIItemBase {
public:
    Ref<Text> title, ownedText;
    Ref<SceneObject> grid;
    FIELDS(title, ownedText, grid)

    void Show(const std::string& name, int owned, int all) {
        title->text = name;
        // Owning 6 of 6 replaces the count with one phrase, in mint; 2 of 6 keeps the count, in
        // mist.
        ownedText->text = owned == all ? "@all_yours" : Localize::Name("owned_of", owned, all);
        ownedText->colour = Style::Colour(owned == all ? "mint" : "mist");
        // Groups without a count pass 0 and 0, as the offers do. That makes owned equal to all, so
        // without this line they would claim a complete set.
        ownedText->SetActive(all > 0);
    }
};
class UIEquGroup final : public EquipGroup {};
class UIShopSkinGroup final : public EquipGroup {};
SAMPLE(UIEquGroup)
SAMPLE(UIShopSkinGroup)

class PromCard : public UIItemBase {
public:
    Ref<TreasureModel> treasure;
    Ref<Text> amount;
    Ref<Button> btnWatch;
    Ref<SceneObject> hot;
    FIELDS(treasure, amount, btnWatch, hot)

    void Show(const InPurchaseData& offer, int watched) {
        treasure->treasure = offer.productID;
        amount->text = fmt::format("+{}", offer.amount);
        // A cost above 1 is shown as progress, so 1 watched at cost 3 reads "1/3". At a cost of 1
        // or less the button reads as free and watched is not shown.
        btnWatch->text = offer.cost > 1 ? fmt::format("{}/{}", watched, offer.cost) : "@free";
        hot->SetActive(offer.isHot);
    }
};
class UIDiamondPromItem final : public PromCard {};
class UIResPromItem final : public PromCard {};
SAMPLE(UIDiamondPromItem)
SAMPLE(UIResPromItem)

class ShopStage final : public UIItemBase {
public:
    Ref<BallModel> ball;
    Ref<BlockModel> block, mirror;
    Ref<TreasureModel> treasure;
    Ref<Text> nameText, wornText, currentBuff, nextBuff;
    Ref<Image> buffIcon;
    Ref<SceneObject> BuffDataShow;
    FIELDS(ball, block, mirror, treasure, nameText, wornText, currentBuff, nextBuff, buffIcon, BuffDataShow)

    void Wear(const char* name, const char* model, const char* ornament = "", BlockSet blocks = BlockSet::Classic) {
        nameText->text = name;
        ball->ball = model;
        // An argument left out is reset, not kept: a call without an ornament or blocks puts the
        // defaults on the stage, whatever it wore before.
        ball->wears = ornament;
        // Both models are set together so that the two sides match.
        block->blocks = mirror->blocks = blocks;
    }
    void Buff(const char* icon, const char* colour, const char* now, const std::string& next) {
        buffIcon->icon = icon;
        buffIcon->colour = Style::Colour(colour);
        currentBuff->text = now;
        nextBuff->text = next;
    }
};
SAMPLE(ShopStage)

class ShopWnd final : public WindowBase<ShopWnd> {
public:
    Ref<SceneObject> pageRoot, randomRow, PreWnd, RedPoint;
    Ref<Group> night;
    Ref<Toggle> weaponTab, blockTab, promotionTab;
    Ref<ScrollRect> list;
    Ref<ShopStage> stage;
    FIELDS(pageRoot, randomRow, PreWnd, RedPoint, night, weaponTab, blockTab, promotionTab, list, stage)

protected:
    void OnOpen() override {
        // In the "level" state the window asks for the resources alone, otherwise for the main
        // menu too. The shop entry is marked in both cases.
        WinStyle = SampleState() == "level" ? ShowResources : ShowResources | MainMenu;
        UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->Mark(UIMainMenu::Shop);
    }
    void ShowSample() override {
        const auto& state = SampleState();
        // These must be set before the page is built, as ShowPrice compares prices with Gem. They
        // are shared values, so other windows that read them see the sample numbers too.
        PlayerAccount::Level = 12;
        PlayerAccount::Gem = 1240;
        PlayerAccount::NewStar = 38;
        // States without a branch of their own, "scrolled" among them, end at the page of balls.
        if (state == "looks" || state == "ornaments")
            ShowLooks(state == "looks");
        else if (state == "offers")
            ShowOffers();
        else if (state == "level")
            ShowEverythingFound();
        else
            ShowBalls();
        // Sent once the account holds its new values, so that whoever reads them on this message
        // finds the sample numbers.
        Messages::UpdateResource();
        if (state == "scrolled") list->offset = 1260;
        if (state == "scrolled" || state == "ornaments") night->alpha = 0.75f;
    }

private:
    /// Without the two buttons of the first page.
    void Page(const Ref<Toggle>& tab) {
        // The order matters when tab is weaponTab itself, as in ShowEverythingFound: off and then
        // on leaves it on, the other way round would leave no tab chosen.
        weaponTab->on = false;
        tab->on = true;
        randomRow->SetActive(false);
        list->rect().top = 315;
        pageRoot->Get<Column>()->padding.y = 84;
    }
    using Cards = std::vector<std::pair<int, const char*>>;
    // The total is the number of cards, but owned is given by hand and has to match the ways. The
    // rare balls pass 2, for one "improve" and one "use".
    void Balls(const char* title, int owned, const Cards& cards) {
        auto group = Create<UIEquGroup>(pageRoot);
        group->Show(title, owned, int(cards.size()));
        for (auto& [id, way] : cards) Create<UIEquItem>(group->grid)->ShowBall(id, way);
    }
    void ShowBalls() {
        // The stage shows ball 4009, the one whose card says "improve" in the first group, so the
        // two need to change together.
        stage->Wear("@ball_4009", "ringed");
        stage->Buff("side", "cyan", "+5%", Localize::Name("buff_next", "+8%"));
        Balls("@shop_rare", 2,
              {{4009, "improve"}, {4005, "6500"}, {4008, "3000 try"}, {4011, "1/3"}, {4012, "10000"}, {4013, "use"}});
        Balls("@shop_characters", 1,
              {{4027, "use"},
               {4026, "8000 try"},
               {4028, "unknown"},
               {4029, "unknown"},
               {4030, "level 26"},
               {4031, "3400"},
               {4032, "level 33"},
               {4035, "festival"},
               {4042, "level 40"}});
        Balls("@shop_classics", 4,
              {{4001, "use"},
               {4002, "600"},
               {4003, "2500"},
               {4007, "unknown"},
               {4010, "unknown"},
               {4014, "900"},
               {4004, "use"},
               {4006, "use"},
               {4017, "use"}});
    }
    void ShowEverythingFound() {
        Page(weaponTab);
        PreWnd->SetActive(true);
        stage->Wear("@ball_4042", "stag", "", BlockSet::Stars);
        stage->Buff("spark", "cyan", "+30%", "@buff_highest");
        // Six cards and six owned, so the group shows its phrase for a complete set.
        Balls("@shop_rare", 6,
              {{4009, "use"}, {4005, "use"}, {4008, "use"}, {4011, "use"}, {4012, "use"}, {4013, "use"}});
    }
    void ShowLooks(bool fromTheTop) {
        Page(blockTab);
        stage->Wear("@ball_4027", "fox", "scarf", BlockSet::Piano);
        // These names must agree with the cards marked "in use" below. Ids count up from 5001 and
        // 8957, and that way stands fourth in both lists, which gives 5004 and 8960.
        stage->wornText->text = Localize::Name("skin_8960") + " · " + Localize::Name("block_5004");
        stage->BuffDataShow->SetActive(false);
        // The "ornaments" state skips the blocks and hides the stage, so the ornaments are the
        // first group on the page.
        if (fromTheTop) {
            auto blocks = Create<UIEquGroup>(pageRoot);
            blocks->Show("@shop_blocks", 3, 8);
            // The id rises by one with each way, so adding or removing a way shifts the block that
            // goes with those after it.
            for (int id = 5001;
                 auto* way : {"use", "use", "2000", "in use", "festival", "level 22", "level 30", "level 36"})
                Create<UIEquItem>(blocks->grid)->ShowBlocks(id++, way);
        }
        stage->SetActive(fromTheTop);
        auto ornaments = Create<UIShopSkinGroup>(pageRoot);
        ornaments->Show("@shop_ornaments", 2, 9);
        // Nine ways cover the ids 8957 to 8965, which is also the total given to the group above.
        for (int id = 8957; auto* way : {"use", "1200", "1500", "in use", "2500", "3000 try", "4000", "5000", "6500"})
            Create<UIShopSkinItem>(ornaments->grid)->ShowOrnament(id++, "fox", way);
    }
    void ShowOffers() {
        Page(promotionTab);
        RedPoint->SetActive(false);
        stage->Wear("@offers_title", "pearl");
        stage->wornText->text = "@offers_info";
        stage->Buff("coin", "gold", "3", Localize::Name("revive_coins"));
        // Wear has just given the stage a ball along with the title; the treasure takes its place.
        stage->ball->object().SetActive(false);
        stage->treasure->object().SetActive(true);
        stage->block->every = stage->mirror->every = 0;
        // Both groups exist before the loop, so diamonds come before coins and each offer finds
        // its group, however the table mixes them.
        auto gems = Create<UIEquGroup>(pageRoot), coins = Create<UIEquGroup>(pageRoot);
        gems->Show("@shop_diamonds", 0, 0);
        coins->Show("@shop_coins", 0, 0);
        // One counter runs through both kinds of offer, and the remainder turns it into 0, 1, 0,
        // 1. It can be seen just on offers with a cost above 1.
        for (int watched = 0; auto& offer : InPurchaseTable::Instance().GetAllItem()) {
            if (offer.dataType == ShopDataType::diamond)
                Create<UIDiamondPromItem>(gems->grid)->Show(offer, watched++ % 2);
            else
                Create<UIResPromItem>(coins->grid)->Show(offer, watched++ % 2);
        }
    }
};
SAMPLE(ShopWnd)

class GemNotEnoughWnd final : public WindowBase<GemNotEnoughWnd, WindowKind::Box> {
public:
    Ref<Text> title, nameText, infoText, gemText, missingText;
    Ref<Progress> owned, missing;
    Ref<BallModel> weaponObj;
    Ref<SceneObject> weaponArea, songArea, skinArea;
    Ref<Image> cover;
    Ref<Button> btnAds, btnBuy, btnCancel, btnClose;
    FIELDS(title, nameText, infoText, gemText, missingText, owned, missing, weaponObj, weaponArea, songArea, skinArea,
           cover, btnAds, btnBuy, btnCancel, btnClose)

protected:
    void ShowSample() override {
        const bool enough = SampleState() == "enough";
        const int has = enough ? 1200 : 549, needs = enough ? 1200 : 600;
        // The two states have different subjects: a ball while diamonds are missing, a song once
        // there are enough.
        weaponArea->SetActive(!enough);
        weaponObj->ball = "tide";
        songArea->SetActive(enough);
        cover->sprite = Texture::Named("covers/lighthouse");
        nameText->text = enough ? "The Ninth Lighthouse" : "@ball_4002";
        infoText->text = enough ? "Low Quay Choir" : "@info_tide";
        gemText->text = Localize::Name("missing_diamonds", Format("{0:#,0}", has), Format("{0:#,0}", needs));
        owned->value = float(has) / float(needs);
        // Shows where the bar would stand with 60 more: 549 of 600 is 0.915, and 609 of 600 would
        // be 1.015, so it is held at 1.
        missing->value = std::min(float(has + 60) / float(needs), 1.0f);
        missingText->text = enough ? "" : "+60";
        btnAds->text = "+60";
        btnAds->SetActive(!enough);
        btnBuy->text = Format("{0:#,0}", needs);
        btnBuy->SetActive(enough);
        // In the other state the title keeps the text of the layout.
        if (enough) title->text = "@enough_now";
    }
};
SAMPLE(GemNotEnoughWnd)

class TryWeaponTipsWnd final : public WindowBase<TryWeaponTipsWnd, WindowKind::Cover> {
public:
    Ref<RoadModel> viewer;
    Ref<Text> nameText, rankText, infoText, triesText, timeText;
    Ref<Progress> tries;
    Ref<SceneObject> countdown;
    Ref<Button> btnTry, btnLater, btnClose;
    FIELDS(viewer, nameText, rankText, infoText, triesText, timeText, tries, countdown, btnTry, btnLater, btnClose)

protected:
    void ShowSample() override {
        const bool lent = SampleState() == "lent";
        viewer->ball = "buoy";
        rankText->text = "A";
        nameText->text = "@ball_4011";
        infoText->text = "@info_buoy";
        // The float divisor matters, as 1 / 3 in whole numbers would be 0.
        tries->value = lent ? 1 / 3.0f : 0;
        triesText->text = Localize::Name("try_needed", 3);
        // While the ball is lent, the countdown takes the place of both buttons.
        btnTry->SetActive(!lent);
        btnLater->SetActive(!lent);
        countdown->SetActive(lent);
        timeText->text = "29:48";
    }
};
SAMPLE(TryWeaponTipsWnd)

class BlockPopWnd final : public WindowBase<BlockPopWnd> {
public:
    Ref<RoadModel> road;
    Ref<Text> reason, nameText, infoText;
    Ref<Button> btnClose, btnGet;
    FIELDS(road, reason, nameText, infoText, btnClose, btnGet)

protected:
    void ShowSample() override {
        road->blocks = BlockSet::Jetty;
        road->ball = "fox";
        road->wears = "scarf";
        reason->text = Localize::Name("new_blocks_level", 10);
        nameText->text = "@block_5002";
        infoText->text = "@block_5002_info";
        btnClose->SetActive(true);
    }
};
SAMPLE(BlockPopWnd)

class HalloweenPop final : public WindowBase<HalloweenPop> {
public:
    Ref<RoadModel> road;
    Ref<Button> btnClose, btnGet;
    FIELDS(road, btnClose, btnGet)

protected:
    // Just the close button is switched on; the rest of the window appears as its layout has it.
    void ShowSample() override { btnClose->SetActive(true); }
};
SAMPLE(HalloweenPop)

class WeaponPop final : public WindowBase<WeaponPop> {
public:
    Ref<Button> btnClose, btnGet;
    FIELDS(btnClose, btnGet)

protected:
    void ShowSample() override { btnClose->SetActive(true); }
};
SAMPLE(WeaponPop)

/// As many stars as it took, around what they have brought.
class StarRing final : public UIItemBase {
public:
    // Each call adds new stars and leaves those of an earlier call in place. With a count of 0 the
    // loop does not run, so nothing is divided by it.
    void Show(int count) {
        constexpr float radius = 330, large = 62, small = 44, every = 0.04f;
        for (int i = 0; i < count; ++i) {
            auto place = SceneObject::New("star", &object());
            // The stars share the full circle evenly. With 24 they stand 15 degrees apart: star 0
            // at (0, 330), star 6 at 90 degrees and so at (330, 0).
            const float angle = 2 * glm::pi<float>() * float(i) / float(count);
            place->position = {radius * std::sin(angle), radius * std::cos(angle), 0};
            // Turning by the same angle with the sign reversed makes the top of each star point
            // away from the centre.
            place->SetEuler({0, 0, -glm::degrees(angle)});
            auto& image = place->Add<Image>();
            image.icon = "star";
            image.colour = Style::Colour("gold");
            image.rect().width = image.rect().height = i % 3 == 0 ? large : small;
            auto& light = place->Add<Pop>();
            light.motion = "star";
            light.stays = true;
            place->SetActive(false);
            // The stars play in turn, 0.04 apart, so the last of 24 waits 23 * 0.04 = 0.92. The
            // lambda keeps a reference to the Pop, so the star has to exist until its turn has
            // come.
            After(every * float(i), [&light] { light.Play(); });
        }
    }
};
SAMPLE(StarRing)

class GetPropsWnd final : public WindowBase<GetPropsWnd, WindowKind::Cover> {
public:
    Ref<Text> Title, starsText, infoText;
    Ref<StarRing> stars;
    Ref<BallModel> weaponObj;
    Ref<Button> btnOk;
    FIELDS(Title, starsText, infoText, stars, weaponObj, btnOk)

protected:
    void ShowSample() override {
        weaponObj->ball = "daybreak";
        Title->text = "@ball_4013";
        infoText->text = "@info_daybreak";
        starsText->text = Localize::Name("stars_brought", 24);
        // The same 24 as in the text above; neither is taken from the other.
        stars->Show(24);
    }
};
SAMPLE(GetPropsWnd)

class SketchRateWnd final : public WindowBase<SketchRateWnd, WindowKind::Cover> {
public:
    Ref<Text> starsText, rankText, nameText, buffText, nextText;
    Ref<BallModel> icon, nextBall;
    Ref<Button> btnEquip, btnClose;
    FIELDS(starsText, rankText, nameText, buffText, nextText, icon, nextBall, btnEquip, btnClose)

protected:
    void ShowSample() override {
        icon->ball = "lantern";
        nextBall->ball = "prism";
        starsText->text = Localize::Name("earned_with_stars", 20);
        rankText->text = "S";
        nameText->text = "@ball_4005";
        buffText->text = "@buff_diamonds_1";
        nextText->text = Localize::Name("next_ball", 20);
    }
};
SAMPLE(SketchRateWnd)

class OfferBall final : public UIItemBase {
public:
    Ref<PodiumBall> podium;
    Ref<Panel> light, rank;
    Ref<Text> rankText, nameText, buffText;
    FIELDS(podium, light, rank, rankText, nameText, buffText)
};
SAMPLE(OfferBall)

class ShopDetainmentWnd final : public WindowBase<ShopDetainmentWnd, WindowKind::Cover> {
public:
    Ref<Text> timeTxt;
    std::array<Ref<OfferBall>, 3> card;
    Ref<Button> getBtn, closeBtn;
    FIELDS(timeTxt, card, getBtn, closeBtn)

protected:
    void ShowSample() override {
        timeTxt->text = "1:59";
        // One id for each card. The loop bound and the size of card are both 3 and have to follow
        // if this list changes.
        const std::array ids{4028, 4012, 4029};
        for (int i = 0; i < 3; ++i) {
            const WeaponData& ball = *WeaponTable::Instance().GetItem(ids[size_t(i)]);
            auto& offer = *card[size_t(i)];
            offer.podium->Show(ball.Model());
            if (ball.SkinRank == "S") offer.podium->block->sprite = Texture::Named("backdrops/block-gold");
            offer.rankText->text = ball.SkinRank;
            // There are two looks here, S and the rest, whereas EquipCard::ShowRank sets B apart
            // as well. A ball below A would look like an A.
            offer.rank->fill = ball.SkinRank == "S" ? "gold" : "lilac";
            offer.light->glow = ball.SkinRank == "S" ? "rank-S" : "rank-A";
            offer.nameText->text = Localize::Name(ball.Name);
            offer.buffText->text = "+10%";
        }
    }
};
SAMPLE(ShopDetainmentWnd)

class ADFreeRewardPanel final : public WindowBase<ADFreeRewardPanel> {
public:
    Ref<Text> progressText, nameText, rankText, stepsLeft;
    Ref<BallModel> icon;
    std::array<Ref<SceneObject>, 3> step;
    Ref<SceneObject> unlocked;
    Ref<Button> useWeaponButton, playSongButton, closeButton, doneButton;
    FIELDS(progressText, nameText, rankText, stepsLeft, icon, step, unlocked, useWeaponButton, playSongButton,
           closeButton, doneButton)

protected:
    void ShowSample() override {
        const bool isDone = SampleState() == "done";
        icon->ball = "octopus";
        nameText->text = "@ball_4032";
        rankText->text = "S";
        progressText->text = Localize::Name("gift_progress", 1, 3);
        for (size_t i = 0; i < step.size(); ++i) {
            // Until it is done, the first two steps are passed and the third is open. Progress
            // receives the bool as 1 or 0.
            const bool passed = isDone || i < 2;
            // Each step needs children named "fill", "checkMark" and "number", since what Find
            // returns is used unchecked.
            step[i]->Find("fill")->Get<Progress>()->value = passed;
            step[i]->Find("checkMark")->SetActive(passed);
            step[i]->Find("number")->SetActive(!passed);
        }
        stepsLeft->text = "@break_left";
        stepsLeft->SetActive(!isDone);
        closeButton->SetActive(!isDone);
        unlocked->SetActive(isDone);
        useWeaponButton->SetActive(isDone);
        doneButton->SetActive(isDone);
    }
};
SAMPLE(ADFreeRewardPanel)

/// A ball among the songs.
class UIInsertItem final : public UIItemBase {
public:
    Ref<BallModel> baseIcon;
    Ref<Text> WeaponName, WeaponDesc, unlockText, lockCount;
    Ref<SceneObject> words, lock;
    Ref<Button> BtnGet;
    FIELDS(baseIcon, WeaponName, WeaponDesc, unlockText, lockCount, words, lock, BtnGet)

    void Show(const WeaponData& ball, int level) {
        // Level is read here, so it has to be set before Show. At level 12 a ball for level 5 is
        // reached and one for level 16 is not; exactly 12 would count as reached.
        const bool reached = PlayerAccount::Level >= level;
        baseIcon->ball = ball.Model();
        WeaponName->text = Localize::Name(ball.Name);
        WeaponDesc->text = Localize::Name("info_" + ball.Model());
        unlockText->text = Localize::Name("ball_level_needed", level);
        lockCount->text = std::to_string(level);
        unlockText->SetActive(!reached);
        lock->SetActive(!reached);
        BtnGet->SetActive(reached);
        // The words keep a wider margin on the right when BtnGet is shown than when the lock is.
        Rect::Of(*words)->right = reached ? 276 : 132;
    }
};
SAMPLE(UIInsertItem)

/// Pieces in all their states: `--window Sheet:songs`, `Sheet:cards` or `Sheet:runs`.
class Sheet final : public WindowBase<Sheet> {
public:
    Ref<SceneObject> songs, cards, runs;
    FIELDS(songs, cards, runs)

protected:
    void ShowSample() override {
        PlayerAccount::Level = 12;
        PlayerAccount::Gem = 1240;
        const auto& state = SampleState();
        runs->SetActive(state == "runs");
        songs->SetActive(state == "songs");
        cards->SetActive(state.empty() || state == "cards");
        // Both pages are filled whichever one is visible, and after Level and Gem are set, because
        // the cards and the balls among the songs read them.
        ShowCards();
        ShowSongs();
    }

private:
    void ShowCards() {
        const std::pair<int, const char*> balls[] = {
            {4006, "use"},          {4009, "improve"},  {4002, "in use"}, {4027, "4000"},     {4017, "video"},
            {4011, "1/3"},          {4026, "8000 try"}, {4004, "take"},   {4032, "level 33"}, {4010, "unknown"},
            {4011, "in use|24:31"}, {4035, "festival"}, {4014, "900"},    {4008, "use|12:08"}};
        for (const auto& [id, way] : balls) Create<UIEquItem>(cards)->ShowBall(id, way);
        Create<UIShopSkinItem>(cards)->ShowOrnament(8962, "whale", "in use");
    }
    void ShowSongs() {
        auto& table = SongTable::Instance();
        const auto add = [&](int id, auto change, bool headsList = false) {
            // Works on a copy, so the marks set below do not alter the table's own song. The copy
            // is held by pointer and stays at its address while the vector grows.
            auto& song = copies.emplace_back(std::make_unique<SongData>(*table.GetItem(id)));
            song->SongId = 6000 + int(copies.size()); // each with marks of its own
            // Marks taken over from the table are cleared before change runs, so a row shows just
            // the marks its own call asks for.
            song->New = song->RightUpTag = 0;
            song->RedPoint = false;
            change(*song);
            Create<UISongItem>(songs)->Show(*song, headsList);
        };
        const auto played = [](SongData& song, int stars) {
            song.SetUnLock();
            song.StarNum() = stars;
            song.PlayGameNum() = stars;
            song.GemNum() = 110 * stars;
        };
        add(1007, [&](SongData& song) { played(song, 2); });
        add(1003, [&](SongData& song) {
            played(song, 3);
            song.SongIsFullCombo() = true;
            song.Favorite() = 1;
        });
        add(1002, [](SongData& song) {
            song.SetUnLock();
            song.RedPoint = true;
            song.New = 1;
        });
        add(1006, [](SongData& song) {
            DailySongs::drawnAt = Calendar::Now();
            // This is the id given to the copy, 6004 for the fourth song added, not 1006. The
            // plain row of 1006 further down gets another id and so is not the first daily song.
            DailySongs::first = song.SongId;
        });
        add(1004, [](SongData& song) { song.RightUpTag = 1; });
        for (int id : {1010, 1006, 1009, 1011, 1012}) add(id, [](auto&) {});
        add(1011, [](SongData& song) { song.New = 1; }, true);
        // At level 12 this one is still locked, and the next, for level 5, can be taken.
        Create<UIInsertItem>(songs)->Show(*WeaponTable::Instance().GetItem(4009), 16);
        Create<UIInsertItem>(songs)->Show(*WeaponTable::Instance().GetItem(4004), 5);
    }

    std::vector<std::unique_ptr<SongData>> copies;
};
SAMPLE(Sheet)

} // namespace
