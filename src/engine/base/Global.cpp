/*
 * Walks the list of globals to reset them one by one.
 */
#include "engine/base/Global.h"

// Set before constructors run, so a global in any source file can link itself in.
constinit Globals* Globals::first = nullptr;

void Globals::Reset() {
    for (Globals* one = first; one; one = one->next) one->ResetOne();
}
