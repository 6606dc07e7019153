#pragma once
#include <concepts>

// Bits of a flag word, by mask or by number. Numbers beyond the word count round.
template<std::unsigned_integral Word> struct BitFlags {
    static constexpr bool HasFlag(Word flags, Word flag) { return (flags & flag) != 0; }    // any shared bit
    static constexpr bool HasFlagIndex(Word flags, int idx) { return HasFlag(flags, Bit(idx)); }
    template<class W> static constexpr void SetFlag(W& flags, Word flag) { flags = W(Word(flags) | flag); }
    template<class W> static constexpr void SetFlagIndex(W& flags, int idx) { SetFlag(flags, Bit(idx)); }
    template<class W> static constexpr void ClearFlag(W& flags, Word flag) { flags = W(Word(flags) & ~flag); }
    template<class W> static constexpr void ClearFlagIndex(W& flags, int idx) { ClearFlag(flags, Bit(idx)); }

private:
    static constexpr Word Bit(int idx) { return Word(1) << (idx & int(sizeof(Word) * 8 - 1)); }
};
using IntBitFlags = BitFlags<unsigned>;
using LongBitFlags = BitFlags<unsigned long>;
