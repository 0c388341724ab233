#include "support/OwnFolder.h"

#include <stdlib.h>

namespace {

Files::Path Make() {
    std::string name = std::filesystem::temp_directory_path() / "songroad-XXXXXX";
    return mkdtemp(name.data());
}

} // namespace

OwnFolder::OwnFolder() : path(Make()) { Files::SetSavesFolder(path); }
OwnFolder::~OwnFolder() { Files::Remove(path); }
