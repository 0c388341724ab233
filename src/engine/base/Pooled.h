#pragma once
#include <cstddef>

/// Reuses small blocks of memory, so that the game rarely has to allocate any while a song plays. Only the main thread
/// may use it.
namespace Pool {
void* Allocate(size_t size);
void Free(void* memory, size_t size);
} // namespace Pool

/// Base of types whose objects use the pool.
struct Pooled {
    static void* operator new(size_t size) { return Pool::Allocate(size); }
    static void operator delete(void* memory, size_t size) { Pool::Free(memory, size); }
};
