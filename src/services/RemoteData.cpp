/*
 * Reads remote.json on first use and keeps the values, so later changes to the file have no effect
 * until the next start.
 */
#include "services/RemoteData.h"

#include "engine/base/Global.h"
#include "engine/store/Records.h"

const RemoteValues& RemoteData() {
    static Global<std::optional<RemoteValues>> values;
    if (!*values) *values = Records::Load<RemoteValues>(Files::Saves("remote.json")).value_or(RemoteValues());
    return **values;
}

Calendar::Moment GameContext::XmasOverTime() {
    std::string text = RemoteData().Xmas_Over_Time;
    // Replaces the underscores from left to right, one for each mark: "2024_12_26_23_59_59"
    // becomes "2024-12-26 23:59:59".
    for (char mark : std::string_view("-- ::"))
        if (size_t at = text.find('_'); at != text.npos) text[at] = mark;
    return Calendar::Read(text).value_or(Calendar::At(2000, 1, 1));
}
