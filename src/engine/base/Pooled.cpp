#include "engine/base/Pooled.h"

#include <array>
#include <new>

namespace {

struct FreeBlock {
    FreeBlock* next;
};

constexpr size_t step = 64, largest = 4096;
constinit std::array<FreeBlock*, largest / step + 1> freeBlocks{};

} // namespace

void* Pool::Allocate(size_t size) {
    size_t kind = (size + step - 1) / step;
    if (size > largest) return ::operator new(size);
    if (FreeBlock* block = freeBlocks[kind]) {
        freeBlocks[kind] = block->next;
        return block;
    }
    return ::operator new(kind * step);
}

void Pool::Free(void* memory, size_t size) {
    if (size > largest) return ::operator delete(memory);
    auto*& first = freeBlocks[(size + step - 1) / step];
    first = new (memory) FreeBlock{first};
}
