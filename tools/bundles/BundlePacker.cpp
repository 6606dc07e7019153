/*
 * Turns content, given as paths with their bytes, into the files that clients download. Pack
 * groups the content by folder and hands each group to AddBundle, which runs it through Zip and
 * then Compress, and adds one bundle to the result and one line to the master list. The groups are
 * sorted maps and the archive entries get a fixed time, so neither input order nor the clock
 * changes the result.
 */
#include "tools/bundles/BundlePacker.h"

#include "Engine/Base/Utf.h"
#include "Framework/Math/CRC32.h"

#include <algorithm>
#include <lzma.h>
#include <stdexcept>
#include <zip.h>

std::string bundle_packer::Zip(const Files& files)
{
    zip_source_t* bytes = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    // Closing the archive gives up one reference to this source. The extra one keeps the finished
    // bytes readable until zip_source_free below.
    zip_source_keep(bytes);
    zip_t* zip = zip_open_from_source(bytes, ZIP_TRUNCATE, nullptr);
    for (const auto& [path, content] : files) {
        // The entry borrows the memory of content instead of copying it, and zip_close is what
        // reads it, so files must stay unchanged until then.
        const auto index =
            zip_file_add(zip, path.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), ZIP_FL_ENC_UTF_8);
        zip_set_file_compression(zip, zip_uint64_t(index), ZIP_CM_STORE, 0);    // all of it is compressed later
        // Without this, libzip would write the current time into each entry, and the CRC would
        // change from run to run.
        zip_file_set_mtime(zip, zip_uint64_t(index), 0, 0);
    }
    if (zip_close(zip) != 0)
        throw std::runtime_error(zip_strerror(zip));
    zip_source_open(bytes);
    zip_source_seek(bytes, 0, SEEK_END);
    std::string packed(size_t(zip_source_tell(bytes)), '\0');
    zip_source_seek(bytes, 0, SEEK_SET);
    zip_source_read(bytes, packed.data(), packed.size());
    zip_source_close(bytes);
    zip_source_free(bytes);
    return packed;
}

std::string bundle_packer::Compress(const std::string& bytes)
{
    lzma_options_lzma options;
    lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT);
    lzma_stream stream = LZMA_STREAM_INIT;
    // One call with LZMA_FINISH has to fit everything in here, as the buffer never grows: 8000
    // bytes get 8000 + 1000 + 1024 = 10024. Anything but LZMA_STREAM_END counts as failure.
    std::string packed(bytes.size() + bytes.size() / 8 + 1024, '\0');    // noise grows a little
    stream.next_in = reinterpret_cast<const uint8_t*>(bytes.data());
    stream.avail_in = bytes.size();
    stream.next_out = reinterpret_cast<uint8_t*>(packed.data());
    stream.avail_out = packed.size();
    const bool isDone = lzma_alone_encoder(&stream, &options) == LZMA_OK && lzma_code(&stream, LZMA_FINISH) == LZMA_STREAM_END;
    packed.resize(stream.total_out);
    // Comes before the throw, so that the encoder's memory is released on failure, too.
    lzma_end(&stream);
    if (!isDone)
        throw std::runtime_error("A bundle cannot be compressed.");
    return packed;
}

// Adds a bundle and its line in the list.
static void AddBundle(bundle_packer::Files& made, std::string& list, const std::string& dir, const std::string& source,
    const bundle_packer::Files& files)
{
    const std::string bundle = bundle_packer::Zip(files), packed = bundle_packer::Compress(bundle);
    // The checksum and the first size in the line are those of the archive before compression; the
    // second size is that of the download.
    const std::string crc = std::to_string(CRC32::GetHash(bundle, 0));
    // "_Scenes/Town" becomes "_scenes_town": the list calls it "_scenes_town.qvab", while the file
    // is stored as "_scenes_town.qvzp".
    std::string name = Lower(source);
    std::ranges::replace(name, '/', '_');
    list += dir + "\t" + name + ".qvab\t" + source + "\t" + crc + "\t" + std::to_string(bundle.size()) + "\t"
        + std::to_string(packed.size()) + "\t" + crc + "\n";
    made[name + ".qvzp"] = packed;
}

bundle_packer::Files bundle_packer::Pack(const std::string& version, const Files& content)
{
    // A file belongs to its innermost folder alone: "A/B/c.txt" goes to "A/B" and not to "A".
    // Files without a folder go into no bundle.
    std::map<std::string, Files> folders;
    for (const auto& [path, bytes] : content)
        if (const size_t slash = path.rfind('/'); slash != path.npos)
            folders[path.substr(0, slash)][path] = bytes;
    Files made;
    std::string list = version + "\n";
    for (const auto& [folder, files] : folders) {
        const bool isScenes = folder.starts_with("Scenes");
        AddBundle(made, list, isScenes ? "Assets" : "Assets/MyResources", isScenes ? "_" + folder : folder, files);
    }
    AddBundle(
        made, list, "Assets", "AssetBundleManifest", {{"AssetBundleManifest", "{}"}});    // content finds content by its path
    made["masterfile.txt"] = list;
    return made;
}
