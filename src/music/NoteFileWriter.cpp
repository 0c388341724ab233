/*
 * Turns a chart into tab-separated text with a title, a header and one row per note, and stores it
 * under the chart's name.
 */
#include "music/NoteFileWriter.h"

#include "engine/store/Files.h"

#include <fmt/format.h>

std::string NoteFileWriter::Text(const std::string& title, const std::vector<DraftNote>& notes) {
    // The title may come from a file's name, which can contain line breaks.
    std::string text;
    // Where `char` is signed, the bytes of UTF-8 letters are negative. They must stay, so only
    // characters 0 to 31 become spaces.
    for (const char letter : title) text += letter >= 0 && letter < ' ' ? ' ' : letter;
    if (text.find_first_not_of(' ') == std::string::npos) text = "Chart";

    text += "\nLine\tStartTime\tEndTime\tItem\tCondition\tAction\tSoundEffects\tVolume\tIsHit\tGunbolt\n";
    for (const auto& note : notes)
        text += fmt::format("{}\t{}\t0\t{}\t\t{}\t0\t1\t{}\t\n", note.Line, note.StartTime, note.Item, note.Action,
                            int(note.IsHit));
    return text;
}

bool NoteFileWriter::Write(const std::string& name, const std::vector<DraftNote>& notes,
                           const std::filesystem::path& folder) {
    return Files::Write(folder / (name + ".txt"), Text(name, notes));
}
