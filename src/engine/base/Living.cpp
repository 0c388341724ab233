/*
 * Gives each object a place and a number, by which a `Ref` can tell whether its target still
 * lives. Starting and ending a life both raise the number at that place, so older copies of it no
 * longer match. Ended objects wait in a list until `Memory::Free` gives up the hold they were
 * created with.
 */
#include "engine/base/Living.h"

#include "engine/base/Names.h"

#include <vector>

namespace {

// None of this is ever freed, because static objects still need it while the program exits.
uint32_t nextPlace = 1;

std::vector<uint32_t>& freePlaces() {
    static auto* places = new std::vector<uint32_t>;
    return *places;
}

std::vector<const Living*>& endedObjects() {
    static auto* all = new std::vector<const Living*>;
    return *all;
}

} // namespace

constinit uint32_t Living::numbers[maxLives]{};

Living::Living() {
    if (auto& places = freePlaces(); !places.empty()) {
        life.place = places.back();
        places.pop_back();
    } else if (nextPlace < maxLives) {
        life.place = nextPlace++;
    } else {
        throw std::length_error("more than a million living objects");
    }
    // At a new place, the first object gets 1, its end raises this to 2, and the next object gets
    // 3.
    life.number = ++numbers[life.place];
}

Living::~Living() { InvalidateRefs(); }

void Living::InvalidateRefs() {
    // The destructor comes here again after `EndLife`, when the place may already belong to
    // another object.
    if (!isAlive()) return;
    ++numbers[life.place];
    freePlaces().push_back(life.place);
}

void Living::EndLife() {
    if (!isAlive()) return;
    InvalidateRefs();
    endedObjects().push_back(this);
}

void Memory::Free() {
    auto& all = endedObjects();
    // Goes by index, because a destructor may end more objects and so extend the list.
    for (size_t i = 0; i < all.size(); ++i) all[i]->Release();
    all.clear();
}

void ThrowEmptyRef(const std::type_info& type) {
    throw EmptyRef("used an empty Ref<" + Names::Readable(type) + ">. If it is a member, is it in FIELDS?");
}
