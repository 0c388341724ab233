/*
 * Crossfades the backdrop whenever the followed song changes. Of chooses a texture, and Show puts
 * it into the Image on the same object, while a short-lived child shows the old one on top until
 * it has faded.
 */
#include "home/SongSky.h"

#include "content/Songs.h"
#include "engine/store/Files.h"

REGISTER(SongSky)

std::shared_ptr<const Texture> SongSky::Of(const SongData* song) {
    constexpr const char* groups[] = {"sea", "moon", "city"};
    const auto named = [](std::string_view name) { return fmt::format("backdrops/{}", name); };
    if (const std::string own = song ? named(song->GetSceneBg()) : ""; !Files::Assets(own + ".png").empty())
        return Texture::Named(own);
    // Levels count from 1 and wrap around: 1 is sea, 3 is city, 4 is sea again. No song, or a
    // level below 1, gives sea, because max keeps the index from going negative.
    return Texture::Named(named(groups[size_t(std::max(song ? song->Level - 1 : 0, 0)) % std::size(groups)]));
}

void SongSky::OnCreate() {
    Songs::present.Follow(
        *this, [this](SongData* const& song) { Show(song ? song : SongTable::Instance().GetItem(Songs::OfHome())); });
}

void SongSky::Show(const SongData* song) {
    constexpr float seconds = 1;
    Image& image = *object().Get<Image>();
    auto sky = Of(song);
    if (image.sprite == sky) return;
    // The first sky and a hidden page change without a fade.
    if (image.sprite && object().shown()) {
        Image& last = SceneObject::New("last", &object())->Add<Image>();
        last.sprite = image.sprite;
        last.keepsShape = image.keepsShape;
        last.focus = image.focus;
        Rect& place = last.rect();
        place.left = place.right = place.top = place.bottom = 0;
        Tween::To(last, last.colour.a, 0, seconds)->OnComplete([last = Ref(&last)] { last->object().Destroy(); });
    }
    image.sprite = std::move(sky);
}
