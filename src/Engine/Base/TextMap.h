/*
 * Entries sit in one vector and a lookup compares keys from the front, so it suits small maps and
 * iteration runs in insertion order.
 */
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// A small map from texts that keeps the order in which its keys came. A JSON object.
template<class T> struct TextMap {
    std::vector<std::pair<std::string, T>> entries;

    T* Find(std::string_view key)
    {
        for (auto& [name, value] : entries)
            if (name == key)
                return &value;
        return nullptr;
    }
    const T* Find(std::string_view key) const { return const_cast<TextMap*>(this)->Find(key); }
    // A missing key is appended with a T{} value, so even a read through here inserts. The append
    // can move the vector's storage, after which pointers from Find no longer hold.
    T& operator[](std::string_view key)
    {
        if (T* found = Find(key))
            return *found;
        return entries.emplace_back(std::string(key), T{}).second;
    }
    void Erase(std::string_view key)
    {
        std::erase_if(entries, [&](const auto& entry) { return entry.first == key; });
    }
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
};
