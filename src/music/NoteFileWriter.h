#pragma once
#include "music/BasicController.h"

#include <string>

/// Charts as text, the way the level reads them.
namespace NoteFileWriter {

std::string Text(const std::string& title, const std::vector<DraftNote>& notes);

} // namespace NoteFileWriter
