#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The files in a zip. Each is read when it is wanted; what is damaged throws.
class ZipArchive {
public:
    explicit ZipArchive(const std::string& path);
    explicit ZipArchive(std::string_view bytes);    // which must outlive it

    // Never one that leads out of the folder into which it is unpacked.
    const std::vector<std::string>& GetNames() const { return _names; }
    std::string Read(const std::string& name, size_t maxSize = 256 << 20) const;    // bytes; what is larger throws

private:
    void ReadNames();

    std::shared_ptr<struct zip> _zip;
    std::vector<std::string> _names;
};
