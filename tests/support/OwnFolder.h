#pragma once
#include "engine/store/Files.h"

/// An empty folder, which the game uses for its saves. It is deleted after the test.
class OwnFolder {
public:
    OwnFolder();
    ~OwnFolder();

    const Files::Path path;
};
