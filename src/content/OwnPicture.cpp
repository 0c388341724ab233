/*
 * Copies an image into the saves and makes it the player's own. `Import()` checks the file's name
 * at once and leaves decoding and saving to a job. When that is done, the job's second function
 * switches to the new copy, flushes the saves and removes the old copy, in that order. `Read()`
 * decodes and shrinks images, and `Find()` lists those to choose from.
 */
#include "content/OwnPicture.h"

#include "content/Localize.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/base/Job.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/store/Store.h"

#include <algorithm>

namespace {

constexpr ivec2 neededSize{1080, 1920};
constexpr uint64_t maxFileBytes = 60 << 20;

bool IsPicture(const Files::Path& file) {
    constexpr std::string_view kinds[] = {".png", ".jpg", ".jpeg", ".webp", ".gif", ".bmp"};
    return std::ranges::count(kinds, Letters::Lower(file.extension().string())) > 0;
}

/// Copies an image to the saves. Each copy has a new name, so that screens notice the change, even if players drop
/// several images at once.
Files::Path Copy(const Files::Path& file) {
    // An image of 4320 x 7680 is halved twice, to 1080 x 1920. One of 4000 x 3000 keeps its size,
    // because half of 3000 is below 1920.
    auto picture = OwnPicture::Read(file, neededSize);
    const auto nanoseconds = std::chrono::system_clock::now().time_since_epoch().count();
    const auto place = Files::Saves(fmt::format("picture-{}.png", nanoseconds));
    // A copy that can't be saved is reported like an image that can't be read.
    return picture && picture->Save(place.string()) ? place : Files::Path();
}

} // namespace

bool OwnPicture::Import(const Living& asker, const Files::Path& file) {
    if (!IsPicture(file)) return false;
    Job::Start<Files::Path>(
        asker, [file](JobStatus&) { return Copy(file); },
        [file](const Files::Path& kept) {
            if (kept.empty()) {
                Log::Warning("{}: not an image the game can read", file.string());
                Windows::HintBoxWnd.Open(Localize::Text("own_picture_failed"));
                return;
            }
            // Read here and not when the job starts: if several images are dropped, each then
            // removes the copy that was set just before it.
            const Files::Path before = File();
            PlayerAccount::ownPicturePath = kept.filename().string();
            PlayerAccount::showsOwnPicture = true;
            Store::Flush(); // otherwise, a game that is killed now would look for the old image at its next start
            if (!before.empty() && before != kept) Files::Remove(before);
            Windows::HintBoxWnd.Open(Localize::Text("own_picture_set"));
        });
    return true;
}

Files::Path OwnPicture::File() {
    const auto name = Files::Path(*PlayerAccount::ownPicturePath).filename(); // older saves have the full path
    return name.empty() ? Files::Path() : Files::Saves(name.string());
}

bool OwnPicture::Exists() { return Files::Exists(File()); }
void OwnPicture::Show(bool isShown) { PlayerAccount::showsOwnPicture = isShown; }

std::optional<Picture> OwnPicture::Read(const Files::Path& file, ivec2 minSize) {
    // Checked before reading, so that a huge file isn't loaded into memory.
    if (Files::Length(file).value_or(0) > maxFileBytes) return {};
    const auto bytes = Files::Read(file);
    if (!bytes) return {};
    auto picture = Picture::Decode({reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size()});
    while (picture && picture->size.x >= 2 * minSize.x && picture->size.y >= 2 * minSize.y) picture = picture->Half();
    return picture;
}

std::vector<Files::Path> OwnPicture::Find(size_t maxCount) {
    std::vector<std::pair<std::filesystem::file_time_type, Files::Path>> found;
    const auto folder = Device::PictureFolder();
    for (auto& file : Files::List(folder, "*", Files::Depth::Deep)) {
        // With an error code, a file that was deleted in the meantime doesn't throw. It gets the
        // earliest possible time and sorts last.
        std::error_code gone;
        // The added slash lets "/." also match a hidden folder at the top, such as ".old/a.png".
        // Folders above the picture folder don't matter.
        const bool isHidden = ("/" / file.lexically_relative(folder)).native().find("/.") != std::string::npos;
        if (IsPicture(file) && !isHidden) found.emplace_back(std::filesystem::last_write_time(file, gone), file);
    }
    std::ranges::sort(found, std::greater());
    std::vector<Files::Path> newest;
    for (auto& [time, file] : found)
        if (newest.size() < maxCount) newest.push_back(file);
    return newest;
}
