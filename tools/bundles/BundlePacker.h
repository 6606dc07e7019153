#pragma once
#include <map>
#include <string>

// Makes the bundles that clients download. The same content always gives the same files.
namespace bundle_packer {
    using Files = std::map<std::string, std::string>;    // by path

    std::string Zip(const Files& files);
    std::string Compress(const std::string& bytes);    // LZMA

    // What the content server holds in the folder of a version: the master list, and a bundle for each folder of the content.
    Files Pack(const std::string& version, const Files& content);
}
