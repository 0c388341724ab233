#include "support/OwnFolder.h"

#include "engine/base/Global.h"

#include <stdlib.h>

namespace {

Files::Path Make() {
    std::string name = std::filesystem::temp_directory_path() / "songroad-XXXXXX";
    return mkdtemp(name.data());
}

} // namespace

OwnFolder::OwnFolder() : path(Make()) { Files::SetSavesFolder(path); }
OwnFolder::~OwnFolder() {
    Globals::Reset(); // closes the saves, which would create the folder again
    Files::Remove(path);
}
