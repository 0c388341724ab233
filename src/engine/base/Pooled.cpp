#include "engine/base/Pooled.h"

#include <array>
#include <new>

namespace {

struct Piece {
    Piece* next;
};

constexpr size_t step = 64, largest = 4096;
constinit std::array<Piece*, largest / step + 1> pieces{};

} // namespace

void* Pool::Take(size_t size) {
    size_t kind = (size + step - 1) / step;
    if (size > largest) return ::operator new(size);
    if (Piece* piece = pieces[kind]) {
        pieces[kind] = piece->next;
        return piece;
    }
    return ::operator new(kind * step);
}

void Pool::Give(void* memory, size_t size) {
    if (size > largest) return ::operator delete(memory);
    auto*& first = pieces[(size + step - 1) / step];
    first = new (memory) Piece{first};
}
