/*
 * Keeps freed blocks in one linked list for each size class, in steps of 64 bytes, and hands them
 * out again. Larger blocks than 4096 bytes go straight to the heap.
 */
#include "engine/base/Pooled.h"

#include <array>
#include <new>

namespace {

struct FreeBlock {
    FreeBlock* next;
};

constexpr size_t stepBytes = 64, maxBytes = 4096;
constinit std::array<FreeBlock*, maxBytes / stepBytes + 1> freeBlocks{};

} // namespace

void* Pool::Allocate(size_t size) {
    size_t kind = (size + stepBytes - 1) / stepBytes;
    if (size > maxBytes) return ::operator new(size);
    if (FreeBlock* block = freeBlocks[kind]) {
        freeBlocks[kind] = block->next;
        return block;
    }
    return ::operator new(kind * stepBytes);
}

void Pool::Free(void* memory, size_t size) {
    if (size > maxBytes) return ::operator delete(memory);
    // Needs the size given to Allocate: 100 bytes give (100 + 63) / 64 = 2, the list of 128-byte
    // blocks.
    auto*& first = freeBlocks[(size + stepBytes - 1) / stepBytes];
    first = new (memory) FreeBlock{first};
}
