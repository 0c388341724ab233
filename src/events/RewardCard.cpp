/*
 * Turns a prize card and fills its front according to the kind of its first gift. Turn swaps the
 * sides through Show while the card is at its narrowest. A song goes to CardRewardSongTryPlay,
 * which plays a preview if the song is alone and then follows the state of that preview in
 * OnFrame.
 */
#include "events/RewardCard.h"

#include "content/Covers.h"
#include "content/Localize.h"
#include "data/BuffTable.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "flow/SongPreview.h"
#include "ui/UIBaseIcon.h"

REGISTER(CardRewardSongTryPlay)
REGISTER(RewardCard)

void CardRewardSongTryPlay::Show(const SongData& song, bool isAlone) {
    cover->sprite = Covers::Get(song.Cover);
    btnPause->SetActive(isAlone);
    // A song from a pack gets only its cover: `previewSong` stays null, so OnFrame returns early.
    if (!isAlone) return;
    previewSong = &song;
    for (auto& button : {btnPreview, btnPause})
        button->onClick = [this] { SongPreview::Instance().Press(*previewSong); };
    SongPreview::Instance().Play(song);
}

void CardRewardSongTryPlay::OnFrame() {
    constexpr float degreesPerSecond = 60;
    if (!previewSong) return;
    auto& preview = SongPreview::Instance();
    const auto state = preview.KeepPlaying(*previewSong);
    btnPreview->SetActive(state != SongPreview::State::Playing);
    btnPause->SetActive(state == SongPreview::State::Playing);
    loadProgress->SetActive(state == SongPreview::State::Loading);
    loadProgress->value = preview.progress();
    // The angle comes from the clock and isn't added up per frame, so the frame rate doesn't
    // matter: at 2 seconds it is -120 degrees, and a full turn takes 6 seconds.
    if (state == SongPreview::State::Playing) record->object().SetEuler({0, 0, -degreesPerSecond * float(Time::game)});
}

/// Narrows the card to a line, then widens it again with the other side up.
void RewardCard::Turn(const PrizeCards::Card& card) {
    static constexpr float halfTurnSeconds = 0.15f;
    // The callback runs after Turn has returned, so it holds its own copy of the card. Show makes
    // the face active there, so `isTurned` is still false during the first 0.15 seconds.
    object().ScaleTo(vec3(0.01f, 1, 1), halfTurnSeconds)->OnComplete([this, card] {
        Show(card);
        object().ScaleTo(vec3(1), halfTurnSeconds);
    });
}

void RewardCard::Show(const PrizeCards::Card& card) {
    constexpr const char* colours[] = {"cyan", "lilac", "gold"};
    back->SetActive(false);
    face->SetActive(true);
    face->edge = light->colour = Style::Colour(colours[size_t(card.quality)]);
    // Only the light changes here; the edge keeps its colour from the list.
    if (card.quality == PrizeCards::Quality::High) {
        light->sprite = Texture::Named("backdrops/light-warm");
        light->colour = Colour();
    }
    light->SetActive(true);

    // The card must hold at least one gift. The first decides the layout, and the number of gifts
    // matters only for songs.
    const Reward& gift = card.gifts.front();
    const bool isSong = gift.kind == Reward::Song, isBall = gift.kind == Reward::Ball;
    song->SetActive(isSong);
    glow->SetActive(!isSong);
    btnVideo->SetActive(gift.kind == Reward::Diamonds);
    btnVideo->text = fmt::format("+{}", DiamondsForVideo(gift));
    if (isSong) {
        const auto& one = *SongTable::Instance().Find(gift.id);
        const size_t count = card.gifts.size();
        song->Show(one, count == 1);
        itemName->text = count > 1 ? fmt::format("@song_pack_{}", count) : one.Name;
        info->text = count > 1 ? "" : one.Author;
        btnCard->text = count > 1 ? "@open" : "@play";
        return;
    }
    // For diamonds, the default ball only gives the reference something to bind to; nothing of it
    // is shown.
    const auto& ball = *WeaponTable::Instance().Find(isBall ? gift.id : WeaponData::Default);
    const auto* buff = isBall ? BuffTable::Instance().OfBall(ball.BuffList) : nullptr;
    Create<UIBaseIcon>(iconRoot)->Show(isBall ? RewardIcon(ball) : RewardIcon(gift.kind, gift.amount), 300);
    itemName->text = isBall ? "@" + ball.Name : fmt::format("+{}", gift.amount);
    info->text = !isBall ? "@diamonds" : buff ? buff->Description() : "";
    btnCard->text = isBall ? "@equip_and_play" : Localize::Text("take", gift.amount);
}

void RewardCard::ShowGranted(int diamonds) {
    buttons->SetActive(false);
    granted->SetActive(true);
    grantedText->text = fmt::format("+{}", diamonds);
}
