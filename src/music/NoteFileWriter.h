#pragma once
#include "music/ChartMaker.h"

#include <filesystem>
#include <string>

/// Writes charts as text files that levels can read.
namespace NoteFileWriter {

std::string Text(const std::string& title, const std::vector<DraftNote>& notes);

/// Writes the whole chart or nothing. Returns false if it can't be written.
bool Write(const std::string& name, const std::vector<DraftNote>& notes, const std::filesystem::path& folder);

} // namespace NoteFileWriter
