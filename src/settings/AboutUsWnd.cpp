/*
 * Fills the page when it opens: the artists from the song table, the version from the device and
 * the links from the configuration.
 */
#include "settings/AboutUsWnd.h"

#include "data/SongTable.h"
#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "services/Links.h"

REGISTER(AboutUsWnd)

/// Returns each artist once, in the order of their songs. Names are never split across lines.
static std::string Artists() {
    // A list rather than a set, because it has to keep the order of the songs.
    std::vector<std::string> names;
    for (auto* song : SongTable::Instance().ListedAndEventSongs())
        if (!song->Author.empty() && std::ranges::count(names, song->Author) == 0) names.push_back(song->Author);
    std::string all;
    for (auto& name : names) {
        if (!all.empty()) all += ", ";
        for (char letter : name)
            if (letter == ' ')
                all += "\u00A0"; // non-breaking space
            else
                all += letter;
    }
    return all;
}

void AboutUsWnd::OnOpen() {
    sharedBars |= Return;
    artists->text = Artists();
    versionText->text = Device::Version();
    Links::Bind(*btnPrivacy, Links::Privacy);
    Links::Bind(*btnTerms, Links::Terms);
    // Bind hides each button on its own; this also hides what surrounds them if neither page has
    // an address.
    links->SetActive(Links::Exists(Links::Privacy) || Links::Exists(Links::Terms));
}
