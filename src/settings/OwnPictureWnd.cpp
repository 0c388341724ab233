/*
 * Lets the player pick an image from the picture folder as their own picture. The button opens the
 * window, ShowFolder searches the folder in a job, and AddTile starts another job for each image
 * found. A click on a tile imports the file and closes the window.
 */
#include "settings/OwnPictureWnd.h"

#include "content/OwnPicture.h"
#include "data/PlayerAccount.h"
#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "services/EventLog.h"
#include "ui/UIRoot.h"

REGISTER(OwnPictureButton)
REGISTER(OwnPictureTile)
REGISTER(OwnPictureWnd)

namespace {
STORED(bool, wasPressed, "OwnPictureWasPressed", false);
}

void OwnPictureButton::OnCreate() {
    // The dot marks the button as new until the first press, which is stored and so outlasts the
    // session.
    dot->SetActive(!wasPressed);
    object().Get<Button>()->onClick = [this] {
        wasPressed = true;
        dot->SetActive(false);
        EventLog::Add("btn_Custom_image");
        OwnPictureWnd::Open();
    };
}

void OwnPictureWnd::OnOpen() {
    btnClose->onClick = [this] { Close(); };
    own->object().parent()->SetActive(OwnPicture::Exists());
    own->onChanged = [](bool on) { OwnPicture::Show(on); };
    // Keeps the toggle in step with the stored value, even if something else changes it. Existence
    // is checked again, because the first picture may only just have been imported.
    PlayerAccount::showsOwnPicture.Follow(*this, [this](bool on) {
        own->on = on;
        own->object().parent()->SetActive(OwnPicture::Exists());
    });
    none->SetActive(false);
    ShowFolder();
}

/// Reads an empty folder again, because the player may have added images to it.
void OwnPictureWnd::OnFocus(bool hasFocus) {
    // Once images are found, none is hidden, so the folder isn't read twice and no tile is
    // doubled. The last check keeps a second search from starting beside the first.
    if (hasFocus && none->object().isActive() && !reading->isRunning()) ShowFolder();
}

void OwnPictureWnd::ShowFolder() {
    constexpr size_t maxImages = 9;
    none->Show(Device::PictureFolder(), "@own_picture_none");
    reading = Job::Start<std::vector<Files::Path>>(
        *this, [](JobStatus&) { return OwnPicture::Find(maxImages); },
        [this](const std::vector<Files::Path>& found) {
            none->SetActive(found.empty());
            for (auto& file : found) AddTile(file);
        });
}

/// Adds a tile, which shows its image as soon as the file has been read.
void OwnPictureWnd::AddTile(const Files::Path& file) {
    auto tile = Create<OwnPictureTile>(pictures);
    // The path is copied, because the click may come long after the list of found files has gone.
    tile->object().Get<Button>()->onClick = [this, file] {
        // Gets the UIRoot instead of this window, which closes on the next line.
        OwnPicture::Import(UIRoot::Instance(), file);
        Close(); // shows the picture
    };
    // Each tile has its own job, so an image that can't be read hides only its own tile.
    Job::Start<std::optional<Picture>>(
        *tile, [file](JobStatus&) { return OwnPicture::Read(file, {240, 240}); },
        [tile](const std::optional<Picture>& picture) {
            if (picture)
                tile->image->sprite = std::make_shared<Texture>(*picture);
            else
                tile->SetActive(false);
        });
}

void OwnPictureWnd::ShowSample() {
    // Stops the search first, or its result could add real tiles to the sample or change none
    // afterwards.
    reading->Cancel();
    if (SampleState() == "empty") return none->SetActive(true);
    own->object().parent()->SetActive(true);
    none->SetActive(false);
    for (const char* name : {"backdrops/sea", "covers/lamps", "covers/moons", "covers/kite"})
        Create<OwnPictureTile>(pictures)->image->sprite = Texture::Named(name);
}
