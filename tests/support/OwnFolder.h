#pragma once
#include "engine/store/Files.h"

/// An empty folder for the player's files. It is deleted after the test.
class OwnFolder {
public:
    OwnFolder();
    ~OwnFolder();

    const Files::Path path;
};
