#pragma once
#include <cstdlib>
#include <new>

// Counts what the program takes from the heap. For one source file of a program.
static int allocationCnt = 0;
void* operator new(size_t size)
{
    allocationCnt++;
    if (void* const memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
