/*
 * Chooses the sky for a song and fades over to it. `Of` tries the song's own drawing, then the one
 * of its group, and falls back to the sea. `Show` runs again with the same song whenever a content
 * file arrives, so a drawing that comes late can still replace the fallback.
 */
#include "flow/SongSky.h"

#include "content/ContentServer.h"
#include "content/Covers.h"
#include "content/Songs.h"
#include "engine/base/Global.h"
#include "engine/object/Register.h"
#include "play/LevelScene.h"

REGISTER(SongSky)

/// Keeps the sky in memory while the next page opens.
static Global<std::shared_ptr<const Texture>> shownSky;

/// Returns one of the game's drawings, or its newer version from the content server. Returns nullptr if neither exists.
static std::shared_ptr<const Texture> Drawing(const std::string& name) {
    const auto file = ContentServer::FindImage(name + ".png");
    if (file.empty()) return nullptr;
    return file == Files::Assets(name + ".png") ? Texture::Named(name) : Covers::Get(file.string());
}

std::shared_ptr<const Texture> SongSky::Of(const SongData* song) {
    // Levels 2 and 3 pick "moon" and "city", and level 4 starts over, as (4 - 1) % 3 is 0.
    // `std::max` keeps levels below 1 from becoming a huge index.
    constexpr const char* groupSkies[] = {"", "moon", "city"}; // songs of the first group show backdrops/sea
    if (song)
        for (const std::string& name :
             {song->Background(), std::string(groupSkies[size_t(std::max(song->Level - 1, 0)) % 3])})
            if (auto sky = Drawing("backdrops/sky-" + name)) return sky;
    return Texture::Named("backdrops/sea");
}

void SongSky::OnCreate() {
    const auto level = LevelScene::Instance();
    const SongData* song = level ? level->song() : nullptr;
    Show(song ? song : SongTable::Instance().Find(Songs::LastGameSong()));
    ContentServer::FileArrived.Add(*this, [this] { Show(shownSong); });
}

void SongSky::Show(const SongData* song) {
    constexpr float fadeSeconds = 1;
    shownSong = song;
    Image& image = *object().Get<Image>();
    auto sky = Of(song);
    *shownSky = sky;
    const bool isFirst = !std::exchange(hasSky, true);
    // Arriving files often leave the sky as it is, and mustn't start a fade.
    if (image.sprite == sky) return;
    if (!isFirst && object().isShown()) {
        Image& last = SceneObject::New("last", &object())->Add<Image>();
        // Copies the old sky before the last line of this method replaces it.
        last.sprite = image.sprite;
        last.keepsShape = image.keepsShape;
        last.focus = image.focus;
        Rect& place = last.rect();
        place.left = place.right = place.top = place.bottom = 0;
        Tween::To(last, last.colour.a, 0, fadeSeconds)->OnComplete([last = Ref(&last)] { last->object().Destroy(); });
    }
    image.sprite = std::move(sky);
}
