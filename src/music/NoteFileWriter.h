#pragma once
#include "music/BasicController.h"

#include <filesystem>
#include <string>

/// Charts as text, the way the level reads them.
namespace NoteFileWriter {

std::string Text(const std::string& title, const std::vector<DraftNote>& notes);

/// A chart is there whole or not at all. False when it cannot be written.
bool Write(const std::string& name, const std::vector<DraftNote>& notes, const std::filesystem::path& folder);

} // namespace NoteFileWriter
