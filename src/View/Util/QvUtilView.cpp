/*
 * Gathers helpers for the scene tree, the system's browser, screenshots and memory reports. The
 * scene helpers look at an object, climb through its parents or go down to its tweeners. The
 * memory reports share one list of loaded resources with reckoned sizes: ProfileResource filters,
 * sorts and prints it, while GetSystemInfo sums its textures and sets them beside figures from the
 * kernel and the allocator.
 */
#include "View/Util/QvUtilView.h"

#include "Engine/Data/Paths.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Sound/AudioClip.h"
#include "Engine/Sound/AudioSource.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UITweener.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/MainFrameFacility.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/DateTime.h"
#include "View/GUI/Base/UiCtrl.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <malloc.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

bool QvUtil::HasCollider(Ref<Object> go) { return go && go->Get<Collider>(); }

// The climb starts at the object itself, so a UiCtrl on it counts too. A UiCtrl that answers no
// doesn't end the search; one further up may still answer yes.
bool QvUtil::IsChildOfAPKCoreUi(const Object& trans)
{
    for (const Object* object = &trans; object; object = object->GetParent())
        if (const Ref<UiCtrl> ui = object->Get<UiCtrl>(); ui && ui->IsAPKCoreUi())
            return true;
    return false;
}

Ref<AudioListener> QvUtil::CheckAudioListener()
{
    // Without a main frame the result is empty, so callers have to check it.
    return MainFrameLink::mainFrame ? MainFrameLink::mainFrame->GetObject().Get<AudioListener>() : nullptr;
}

void QvUtil::EnableAllChildTweeners(Ref<Object> go)
{
    if (go)
        for (const Ref<UITweener>& tween : go->FindAllDown<UITweener>(true))
            tween->SetEnabled(true);
}

Ref<UIPanel> QvUtil::FindRenderQueueStartingParentPanel(Ref<UIPanel> panel)
{
    Ref<UIPanel> topmost;
    for (Object* object = panel ? &panel->GetObject() : nullptr; object; object = object->GetParent())
        if (const Ref<UIPanel> found = object->Get<UIPanel>()) {
            // Overwritten at each panel on the way up. After the loop it is either the panel that
            // ended the climb or the last one met, which is the topmost; an empty argument leaves
            // it empty.
            topmost = found;
            if (found->queueMode != QueueMode::Automatic)
                break;
        }
    return topmost;
}

void QvUtil::ShowWebview(const std::string& url)
{
    if (!url.starts_with("https://") && !url.starts_with("http://"))
        return QvDebug::Error("Not a web address: " + url);
    // The argument list wants writable characters, hence the copies. They need to live only until
    // posix_spawnp returns.
    std::string program = "xdg-open", address = url;
    char* arguments[] = {program.data(), address.data(), nullptr};
    pid_t browser;
    // posix_spawnp returns the error number itself, 0 for success, so the message is made from the
    // result and not from errno.
    if (const int failure = posix_spawnp(&browser, program.c_str(), nullptr, nullptr, arguments, environ))
        return QvDebug::Error(Format("No browser for {0}: {1}", url, std::generic_category().message(failure)));
    // waitpid blocks until the child ends, so it runs on a thread of its own. The process number
    // is captured by value because this function returns long before that.
    std::thread([browser] { waitpid(browser, nullptr, 0); }).detach();    // collects it when it ends
}

std::string QvUtil::SaveScreenshot()
{
    const DateTime now = DateTime::Now();
    const std::string folder = paths::data + "/Screenshots";
    const std::string path = folder
        + Format("/QV_{0}-{1:00}-{2:00}_{3:00}-{4:00}-{5:00}.png", now.GetYear(), now.GetMonth(), now.GetDay(), now.GetHour(),
            now.GetMinute(), now.GetSecond());
    std::error_code failure;
    // With an error code this call doesn't throw. Whether there is a screenshot is decided by
    // SavePicture alone.
    std::filesystem::create_directories(folder, failure);
    if (!screen::SavePicture(path))
        return {};
    QvDebug::Log("Screenshot Saved: " + path);
    return path;
}

// ---- Memory ----

struct LoadedResource {
    std::string name;
    const void* id;
    size_t size;
};

// An unknown type gives an empty list. A texture counts 4 bytes a pixel, whatever its real format:
// 1024 x 512 gives 2097152. The cast to size_t comes before the multiplication, so large pictures
// don't overflow an int.
static std::vector<LoadedResource> FindResources(std::string_view type)
{
    std::vector<LoadedResource> found;
    if (type == "Texture")
        for (const Texture* texture : textures::GetAll())
            found.push_back({texture->name, texture, size_t(texture->GetWidth()) * texture->GetHeight() * 4});
    else if (type == "AudioClip")
        for (const AudioClipRef& clip : audioclips::GetAll())
            found.push_back({clip->name, clip.get(), clip->samples.size() * sizeof(float)});
    return found;
}

static std::string FormatSize(size_t size)
{
    if (size < QvUtil::SIZE_KB)
        return Format("{0}B ", size);
    return size < QvUtil::SIZE_MB ? Format("{0}KB ", size / QvUtil::SIZE_KB) : Format("{0}MB ", size / QvUtil::SIZE_MB);
}

// Names that begin with "d_" are the developers' own and don't count.
std::string QvUtil::ProfileResource(std::string_view type, bool bDetail)
{
    std::vector<LoadedResource> resources = FindResources(type);
    std::erase_if(resources, [](const LoadedResource& resource) { return resource.name.starts_with("d_"); });
    // Sorted before numbering, so the numbers in the details follow the size, from 0 for the
    // smallest.
    std::ranges::sort(resources, {}, &LoadedResource::size);
    size_t total = 0;
    std::string details;
    for (int number = 0; const LoadedResource& resource : resources) {
        total += resource.size;
        if (bDetail)
            details += Format("{0} Size#{1} : {2} / Instance ID : {3} / Mem : {4}\n", type, number++, resource.name,
                uintptr_t(resource.id), FormatSize(resource.size));
    }
    return Format("{0} total : {1}\n", type, FormatSize(total)) + details;
}

// The first two numbers of statm are the whole and the resident size in pages, hence the factor.
// If the file can't be opened, the result is 0.
static int64_t GetResidentMemory()
{
    long total = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> total >> resident;
    return resident * sysconf(_SC_PAGESIZE);
}

// Counts textures whose names begin with "d_" too, so the sum may be larger than the total of
// ProfileResource.
static size_t GetTextureMemory()
{
    size_t bytes = 0;
    for (const LoadedResource& texture : FindResources("Texture"))
        bytes += texture.size;
    return bytes;
}

std::string QvUtil::GetSystemInfo(bool bShowSubMemory)
{
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    // The word struct is needed: the function of the same name hides the type.
    const struct mallinfo2 heap = mallinfo2();
    // Large blocks that malloc maps directly are not part of the arena, so they are added to both
    // sums. An arena of 100 MB with 60 in use and 20 MB mapped gives 80 used and 120 reserved.
    const size_t used = heap.uordblks + heap.hblkhd, reserved = heap.arena + heap.hblkhd;
    // Linux gives ru_maxrss in kilobytes, not bytes, so one division by SIZE_KB already makes
    // megabytes of it.
    std::string text =
        Format("  Used Mem : {0:N0} MB  Max Used Mem : {1:N0} MB\n", GetResidentMemory() / SIZE_MB, usage.ru_maxrss / SIZE_KB);
    text += Format("  Used Prog Heap  : {0:N0} MB\n", heap.uordblks / SIZE_MB);
    text += Format("  Heap Used : {0:N0} MB  Heap Size : {1:N0} MB\n", used / SIZE_MB, reserved / SIZE_MB);
    text += Format("  Total Alloc Mem : {0:N0} MB / Total System Memory : {1:N0} MB\n", used / SIZE_MB,
        sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) / SIZE_MB);
    if (bShowSubMemory)
        text += Format("  Total Reserved Mem  :{0:N0} MB\n  Total Unused Res-Mem :{1:N0} MB\n  Graphic Memory :{2:N0} MB\n",
            reserved / SIZE_MB, heap.fordblks / SIZE_MB, GetTextureMemory() / SIZE_MB);
    return text;
}
