#include "Engine/Data/Files.h"
#include "tools/bundles/BundlePacker.h"

#include <cctype>
#include <cstdio>
#include <filesystem>

namespace fs = std::filesystem;

// Packs content as phones download it:
//   bundles 12 /srv/bundles content build/release/content
// makes /srv/bundles/12/android and /srv/bundles/12/ios. Folders in small letters hold sources of other files and stay out.
static void ReadContent(const fs::path& root, bundle_packer::Files& content)
{
    for (const auto& entry : fs::recursive_directory_iterator(root)) {
        const std::string path = entry.path().lexically_relative(root).generic_string();
        if (entry.is_regular_file() && !std::islower(static_cast<unsigned char>(path[0])))
            content[path] = files::Read(entry.path()).value();
    }
}

int main(int count, char** arguments)
{
    if (count < 4) {
        std::fprintf(stderr, "bundles VERSION SERVER_FOLDER CONTENT_FOLDER...\n");
        return 2;
    }
    bundle_packer::Files content;
    for (int i = 3; i < count; i++)
        ReadContent(arguments[i], content);
    for (const auto& [name, bytes] : bundle_packer::Pack(arguments[1], content))
        for (const char* platform : {"android", "ios"})
            if (const fs::path path = fs::path(arguments[2]) / arguments[1] / platform / name; !files::Replace(path, bytes)) {
                std::perror(path.c_str());
                return 1;
            }
    return 0;
}
