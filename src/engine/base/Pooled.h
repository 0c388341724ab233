#pragma once
#include <cstddef>

/// Memory that is asked for and given back all the time while a song runs: it never reaches the heap twice.
namespace Pool {
void* Take(size_t size);
void Give(void* memory, size_t size);
} // namespace Pool

/// What derives from this lives in the pool.
struct Pooled {
    static void* operator new(size_t size) { return Pool::Take(size); }
    static void operator delete(void* memory, size_t size) { Pool::Give(memory, size); }
};
