/*
 * Tests all bundles in a scene of its own and writes the outcome to a log on the screen. Check
 * first waits for the server's version file, then hashes and opens the packaged bundles, then
 * downloads and opens all the remote ones. These steps are routines that await each other, so they
 * run strictly in turn, and a failure sets a flag that decides the last line. The entry component
 * counts taps on two buttons and starts the check.
 */
#include "game/downloads/AssetCheck.h"

#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Template.h"
#include "game/core/EventManager.h"
#include "game/downloads/AssetUtils.h"
#include "game/downloads/DownloadManager.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/ResourcesManager.h"
#include "game/downloads/VersionManager.h"
#include "game/net/SDKEvents.h"

COMPONENT(AssetCheck)
COLUMNS(AssetCheck, scrollControl, text)
COMPONENT(EnterAssetCheck)
COLUMNS(EnterAssetCheck, left, right)

static constexpr int tapsForCheck = 8;

// An empty list counts as complete, which also avoids dividing by zero.
static float Percent(size_t done, size_t all) { return all ? 100.0f * static_cast<float>(done) / static_cast<float>(all) : 100; }

// ---- The log

void AssetCheck::Log(const std::string& line, bool refreshEndLine) {
    // Cuts the text back to where the last line began, but only if that line was a refreshing one,
    // too. So the first "0.0%" line stays, and the later percentages replace each other below it.
    if (refreshEndLine && lastRefreshEndLine) logValue.resize(lastIndex);
    lastIndex = logValue.size();
    lastRefreshEndLine = refreshEndLine;
    logValue += line + "\n";
    if (text) text->SetText(logValue);
    Run([this]() -> Routine {
        co_await EndOfFrame();
        if (scrollControl) scrollControl->SetVertical(0);
    });
}

void AssetCheck::Fail(const std::string& what) {
    Log(fmt::format("<color=#880000>{}</color>", what));
    fail = true;
}

void AssetCheck::Warning(const std::string& what) { Log(fmt::format("<color=#CCCC00>{}</color>", what)); }

// ---- The check

void AssetCheck::CheckStart() {
    EventManager::Instance().Raise(AssetCheckClearEvent{});
    ResourcesManager::Instance().Clear();
    Scene::Instance().AddScene("AssetCheck", [] { Templates::Instance().Make("Android/AssetCheck"); });
    Scene::Instance().Load("AssetCheck");
}

void AssetCheck::Started() { Run(Check()); }

Routine AssetCheck::Check() {
    VersionManager& versions = VersionManager::Instance();
    versions.EndProtect();
    // Empty until the server has answered, then success or failure. Callback and routine share
    // ownership, so the callback can still write to it if the routine is gone.
    auto reached = std::make_shared<std::optional<bool>>();
    versions.LoadVersionFile([reached](bool success) { *reached = success; });
    auto answered = [reached] { return reached->has_value(); };
    co_await Until(answered);
    if (!**reached) {
        std::string address = FilePathTools::AssetBundleDownloadPath() + "/" + VersionManager::RemoteVersionFileName();
        if (int status = versions.RemoteStatus()) Fail(fmt::format("Unexpected response from server: {}, StatusCode = {}", address, status));
        else Fail("Response null. Server unreachable? Try again later. " + address);
        co_return;
    }
    Log("init version done");
    co_await CheckInitPackage();
    co_await DownLoadAllAsset();
    Log(fail ? "<color=#880000>fail!!!</color>" : "<color=#00AA00>success!!!</color>");
}

Routine AssetCheck::CheckInitPackage() {
    VersionManager& versions = VersionManager::Instance();
    // Earlier downloads must go first, or they could be tested in place of the packaged bundles.
    Files::Delete(FilePathTools::persistentDataPath_Platform());
    Log("clean initpackage done");
    co_await versions.PatchVersionAfterOverLayInstall();
    std::vector<std::string> names;
    for (const FileEntry& file : Files::ListTree(FilePathTools::streamingAssetsPath_Platform())) names.push_back(file.name);
    // Refers to local variables, which live long enough because ForEach is awaited before the
    // routine goes on. The same holds for the actions in CheckAsset.
    Action compare = [&](size_t i) {
        std::optional<std::string> md5 = AssetUtils::BuildFileMd5(FilePathTools::GetBundleLoadPath(names[i]));
        if (!md5) Fail("can not copy file : " + names[i]);
        else if (*md5 != versions.GetAssetBundleInfo(names[i]).Md5) Fail(names[i] + " md5 not equal version record");
    };
    co_await ForEach("copy", names.size(), compare);
    Log("copy initpackage done");
    co_await CheckAsset(names);
    Log("check initpackage done");
}

Routine AssetCheck::DownLoadAllAsset() {
    std::vector<std::string> names;
    const VersionInfo* remote = VersionManager::Instance().GetRemoteVersion();
    for (auto& [group, item] : remote->ResGroups) {
        for (auto& [name, bundle] : item.AssetBundles) {
            names.push_back(name);
            // Counted before the download starts, so that the callback always finds its own file
            // included.
            ++unfinishedDownloads;
            DownloadManager::Instance().DownloadInSeconds(name, bundle.Md5, [self = Ref<AssetCheck>(*this)](const DownloadInfo& info) {
                // A finished file is recorded even if this screen has gone in the meantime; only
                // the counter needs `self`.
                if (info.result == DownloadResult::Success) VersionManager::Instance().RefreshRemoteToLocal({info.fileName});
                if (!self) return;
                if (info.result == DownloadResult::Success) --self->unfinishedDownloads;
                else self->Fail("can not download : " + info.url);   // the check ends here
            });
        }
    }
    Log("download progress：0.0%");
    while (true) {
        Log(fmt::format("download progress：{:.1f}%", Percent(names.size() - static_cast<size_t>(unfinishedDownloads), names.size())), true);
        if (!unfinishedDownloads) break;
        co_await NextFrame();
    }
    Log("download all asset done");
    co_await CheckAsset(names);
    Log("check all asset done");
}

// Works in three passes: opens all bundles, checks their templates, then releases them. The vector
// keeps every bundle open until the last template has been checked. The names are taken by value,
// so the routine has its own copy across its pauses.
Routine AssetCheck::CheckAsset(std::vector<std::string> names) {
    std::vector<BundleRef> bundles(names.size());
    Action load = [&](size_t i) {
        bundles[i] = Bundle::Open(FilePathTools::GetBundleLoadPath(names[i]));
        if (!bundles[i]) Fail("can not load bundle file : " + names[i]);
    };
    Action check = [&](size_t i) {
        // A bundle that failed to open was already reported, so it counts as empty here.
        for (const AssetRef& asset : bundles[i] ? bundles[i]->All() : std::vector<AssetRef>())
            if (asset->kind == AssetKind::Template) CheckTemplate(names[i], asset->name, asset->First());
    };
    Action unload = [&](size_t i) { bundles[i] = nullptr; };
    co_await ForEach("load bundle", names.size(), load);
    co_await ForEach("Object", names.size(), check);
    co_await ForEach("unload bundle", names.size(), unload);
}

Routine AssetCheck::ForEach(const char* name, size_t count, Action action) {
    Log(fmt::format("{} progress：0.0%", name));
    for (size_t i = 0; i < count; ++i) {
        action(i);
        Log(fmt::format("{} progress：{:.1f}%", name, Percent(i + 1, count)), true);
        co_await NextFrame();
    }
}

// Warnings and errors that are logged while the template is instantiated count as its faults.
void AssetCheck::CheckTemplate(const std::string& bundle, const std::string& name, std::string_view xml) {
    // The prefix keeps the test copy apart from a template registered under its usual name; it is
    // forgotten again below.
    const std::string path = "Android/AssetCheck/" + name;
    std::vector<std::string> faults;
    ::Log::Listener before = ::Log::SetListener([&](LogLevel level, std::string_view line) {
        // Only collects the lines. They are reported after the former listener is back, which must
        // happen before `faults` goes out of scope, since this one refers to it.
        if (level != LogLevel::Info) faults.emplace_back(line);
    });
    Templates::Instance().Add(path, std::string(xml));
    Node* made = Templates::Instance().Make(path);
    if (made) made->Destroy();
    Templates::Instance().Forget(path);
    ::Log::SetListener(before);
    if (!made) Fail(fmt::format("{} instance is null inbundle ：{}", name, bundle));
    for (const std::string& fault : faults) Fail(fmt::format("{} in bundle ：{}: {}", name, bundle, fault));
}

// ---- The way in

void EnterAssetCheck::Created() {
    if (left) Keep(left->Clicked.Add([this] { Count(leftCnt); }));
    if (right) Keep(right->Clicked.Add([this] { Count(rightCnt); }));
}

// Both counters must stand at exactly eight at the same time; a ninth tap on one side makes that
// impossible. `loopTime` starts at 2, so the first two full rounds only reset the counters, and
// the third, after 48 taps in all, opens the check.
void EnterAssetCheck::Count(int& taps) {
    ++taps;
    if (enter || leftCnt != tapsForCheck || rightCnt != tapsForCheck) return;
    if (loopTime-- > 0) {
        leftCnt = rightCnt = 0;
        return;
    }
    // Set before the start, so that further taps cannot start the check twice.
    enter = true;
    AssetCheck::CheckStart();
}
