/*
 * Helpers over std::vector for searching, resizing, shuffling and moving elements. Functions that
 * change the length take the array by value and return it, so the caller's own array stays as it
 * was unless it is moved in; the in-place group works on a reference. The single-element searches
 * from the front rest on FindIndex, and the block moves on Swap and FindAllIndexOf. ListUtil takes
 * over some of these names, and EnumHelper lists the values of a registered enumeration.
 */
#pragma once
#include "Engine/Base/Registry.h"

#include <algorithm>
#include <random>
#include <stdexcept>

// Short words for what the game often does with lists. An array keeps its length: what changes it gives back a new one.
// A list that may be missing counts as an empty one.
namespace ArrayUtil {
    template<class T> using Array = std::vector<T>;

    template<class T> bool IsNullOrEmpty(const Array<T>& source) { return source.empty(); }
    template<class T> bool IsNullOrEmpty(const std::optional<Array<T>>& source) { return !source || source->empty(); }

    // ---- Searching: -1 or an empty value when nothing fits ----

    template<class T, class Match> int FindIndex(const Array<T>& source, Match match)
    {
        const auto found = std::find_if(source.begin(), source.end(), match);
        return found == source.end() ? -1 : int(found - source.begin());
    }
    template<class T, class Match> int FindLastIndex(const Array<T>& source, Match match)
    {
        // The distance from the match to rend is its index plus one. For {a, b, a} and a match on
        // a it is 3, giving 2; without a match it is 0, giving -1.
        return int(source.rend() - std::find_if(source.rbegin(), source.rend(), match)) - 1;
    }
    // type_identity_t keeps the value out of type deduction, so T comes from the array alone and a
    // string literal can be looked up in an array of std::string.
    template<class T> int IndexOf(const Array<T>& source, const std::type_identity_t<T>& value)
    {
        return FindIndex(source, [&](const T& item) { return item == value; });
    }
    template<class T> bool Contains(const Array<T>& source, const std::type_identity_t<T>& value)
    {
        return IndexOf(source, value) >= 0;
    }
    template<class T> bool Exists(const Array<T>& source, const std::type_identity_t<T>& value)
    {
        return Contains(source, value);
    }
    // Returns a copy, or T{} when nothing fits. Where T{} may also be an element, ask FindIndex to
    // tell the two apart.
    template<class T, class Match> T Find(const Array<T>& source, Match match)
    {
        const int index = FindIndex(source, match);
        return index < 0 ? T{} : source[index];
    }
    template<class T, class Match> Array<T> FindAll(const Array<T>& source, Match match)
    {
        Array<T> found;
        std::copy_if(source.begin(), source.end(), std::back_inserter(found), match);
        return found;
    }
    template<class T, class Match> Array<int> FindAllIndexOf(const Array<T>& source, Match match)
    {
        Array<int> found;
        for (size_t i = 0; i < source.size(); i++)
            if (match(source[i]))
                found.push_back(int(i));
        return found;
    }
    template<class T, class Match> int CountIf(const Array<T>& source, Match match)
    {
        return int(std::count_if(source.begin(), source.end(), match));
    }
    // The first of equal elements stays, in the old order: {3, 1, 3, 2} gives {3, 1, 2}. It needs
    // only ==, but compares with the whole result for each element, so it is meant for short
    // lists.
    template<class T> Array<T> Distinct(const Array<T>& source)
    {
        Array<T> distinct;
        for (const T& item : source)
            if (!Contains(distinct, item))
                distinct.push_back(item);
        return distinct;
    }
    template<class T> bool Equals(const T& a, const T& b) { return a == b; }

    // ---- Another length: a new array ----

    template<class T> Array<T> Add(Array<T> source, const std::type_identity_t<T>& value)
    {
        source.push_back(value);
        return source;
    }
    template<class T> Array<T> Add(Array<T> source, const std::type_identity_t<Array<T>>& values)
    {
        source.insert(source.end(), values.begin(), values.end());
        return source;
    }
    // `end` is the first index not allowed: the size for an existing element, one more for an
    // insertion. The test for negative numbers comes first because the cast would turn them into
    // huge ones.
    template<class T> void CheckIndex(const Array<T>& source, int index, size_t end)
    {
        if (index < 0 || size_t(index) >= end)
            throw std::out_of_range("Index " + std::to_string(index) + " of " + std::to_string(source.size()));
    }
    template<class T> Array<T> InsertAt(Array<T> source, int index, const std::type_identity_t<T>& value)
    {
        // An index equal to the size appends: with {1, 2}, index 2 is valid and 3 throws.
        CheckIndex(source, index, source.size() + 1);
        source.insert(source.begin() + index, value);
        return source;
    }
    template<class T> Array<T> RemoveAt(Array<T> source, int index)
    {
        CheckIndex(source, index, source.size());
        source.erase(source.begin() + index);
        return source;
    }
    // The constraint tells the overloads apart: a number isn't callable and goes to the index
    // version, while a predicate comes here and removes each match, or nothing.
    template<class T, std::predicate<const T&> Match> Array<T> RemoveAt(Array<T> source, Match match)
    {
        std::erase_if(source, match);
        return source;
    }
    template<class T> Array<T> Remove(Array<T> source, const std::type_identity_t<T>& value)
    {
        const int index = IndexOf(source, value);
        // Removes the first match alone: {1, 2, 1} without 1 gives {2, 1}. Without a match the
        // array comes back unchanged.
        return index < 0 ? source : RemoveAt(std::move(source), index);
    }
    template<class T> Array<T> Resize(Array<T> source, int size)
    {
        // Growing adds value-initialised elements and shrinking cuts the end. A negative size
        // becomes a huge number, for which resize throws.
        source.resize(size_t(size));
        return source;
    }
    template<class T> Array<T> ResizeIfLess(Array<T> source, int size)
    {
        // Never shortens: a size of 3 leaves five elements as they are.
        return int(source.size()) < size ? Resize(std::move(source), size) : source;
    }

    // ---- In place ----

    template<class T> void Fill(Array<T>& source, const std::type_identity_t<T>& value)
    {
        std::fill(source.begin(), source.end(), value);
    }
    template<class T> void CopyTo(const Array<T>& source, Array<T>& target)
    {
        // Tested before copying, so a throw leaves the target untouched. In a longer target the
        // elements behind the copied ones stay.
        if (target.size() < source.size())
            throw std::out_of_range("The target array is shorter than the source");
        std::copy(source.begin(), source.end(), target.begin());
    }
    // The array isn't const, so an action that takes a reference can change the elements.
    template<class T, class Action> void ForEach(Array<T>& source, Action action)
    {
        std::for_each(source.begin(), source.end(), action);
    }
    template<class T, class Less = std::less<>> void Sort(Array<T>& source, Less less = {})
    {
        // Equal elements may change their order among themselves, and `less` must be false for two
        // equal ones.
        std::sort(source.begin(), source.end(), less);
    }
    // at() throws for an index outside the array, including a negative one, which converts to a
    // huge number.
    template<class T> void Swap(Array<T>& source, int i, int j) { std::swap(source.at(i), source.at(j)); }

    template<class T, class Random> void Shuffle(Array<T>& source, Random&& random)
    {
        // The partner comes from the places i to the last, itself included; drawing from the whole
        // array each time would favour some orders. For an empty array the loop doesn't run, so
        // size() - 1 isn't reached. The caller's generator is advanced, and an equally seeded one
        // repeats the order.
        for (size_t i = 0; i < source.size(); i++)
            std::swap(source[i], source[std::uniform_int_distribution<size_t>(i, source.size() - 1)(random)]);
    }
    template<class T> void Shuffle(Array<T>& source) { Shuffle(source, std::mt19937(std::random_device()())); }

    // Moves the named elements (ascending) one place toward the front as a block. One that is there already holds all.
    template<class T> Array<T>& MoveUp(Array<T>& source, const Array<int>& indices)
    {
        // The order front to back keeps the block together: {a, b, c, d} with 1 and 2 becomes {b,
        // a, c, d}, then {b, c, a, d}. The test for emptiness must come before front().
        if (!indices.empty() && indices.front() != 0)
            for (int k : indices)
                Swap(source, k, k - 1);
        return source;
    }
    template<class T> Array<T>& MoveDown(Array<T>& source, const Array<int>& indices)
    {
        // The mirror image, back to front: {a, b, c, d} with 1 and 2 becomes {a, b, d, c}, then
        // {a, d, b, c}. If the last element is among those named, nothing moves. The loop tests i
        // before lowering it, as an unsigned i can't fall below 0.
        if (!indices.empty() && indices.back() != int(source.size()) - 1)
            for (size_t i = indices.size(); i-- > 0;)
                Swap(source, indices[i], indices[i] + 1);
        return source;
    }
    template<class T, std::predicate<const T&> Match> Array<T>& MoveUp(Array<T>& source, Match match)
    {
        // The indices are collected before the first swap, and in ascending order, as the overload
        // above requires.
        return MoveUp(source, FindAllIndexOf(source, match));
    }
    template<class T, std::predicate<const T&> Match> Array<T>& MoveDown(Array<T>& source, Match match)
    {
        return MoveDown(source, FindAllIndexOf(source, match));
    }
}

// The same words for lists that grow and shrink in place.
namespace ListUtil {
    using ArrayUtil::CountIf, ArrayUtil::Distinct, ArrayUtil::Fill, ArrayUtil::IsNullOrEmpty, ArrayUtil::Shuffle, ArrayUtil::Swap;
    // Changes the list itself, unlike ArrayUtil::Resize, which returns another array.
    template<class T> void Resize(std::vector<T>& source, int newSize) { source.resize(size_t(newSize)); }
}

namespace EnumHelper {
    // All values of a named enumeration, ascending as unsigned numbers.
    template<class E> std::vector<E> Get()
    {
        std::vector<E> values;
        // E{} serves only to pick the enumeration; its value doesn't matter.
        for (const EnumInfo::Member& member : EnumOf(E{}).members)
            values.push_back(E(member.value));
        // As unsigned numbers negative values go last: LogColorTag::None, -1, becomes the largest
        // and stands behind yellow.
        std::ranges::sort(values, {}, [](E value) { return uint64_t(value); });
        return values;
    }
}
