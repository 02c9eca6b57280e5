#include "engine/data/Files.h"

#include "engine/core/Ascii.h"
#include "engine/core/EngineOptions.h"
#include "engine/core/Log.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <set>

namespace fs = std::filesystem;

namespace {

constexpr const char* asideMark = ".damaged";

struct Watch {
    std::recursive_mutex lock;                       // the worker's thread may write while a test sets a watcher
    Files::Watcher watcher;
};
Watch& TheWatch() {
    static auto* watch = new Watch;
    return *watch;
}

int Watched(std::string_view what, const std::string& path) {
    std::lock_guard guard(TheWatch().lock);
    return TheWatch().watcher ? TheWatch().watcher(what, path) : 0;
}

// Whether to log the outcome of a change. A full disk is tried again and again, but logged only once for each folder, until
// writing there succeeds.
bool ShouldLog(std::string_view what, const std::string& path, int error) {
    static std::mutex lock;
    static auto* full = new std::set<std::string>;
    std::string folder = fs::path(path).parent_path();
    std::lock_guard guard(lock);
    if (FileResult{error}.DiskFull()) return full->insert(folder).second;
    if ((what == "write" || what == "make") && !error) full->erase(folder);
    return error != 0;
}

// Changes on the disk go through this: failures are logged, and tests can cause them. `run` returns a negative number and sets errno if it
// fails.
template <class Run>
FileResult Change(std::string_view what, const std::string& path, Run run) {
    int error = Watched(what, path);
    if (!error && run() < 0) error = errno;
    if (ShouldLog(what, path, error)) Log::Error("Cannot {} {}: {}", what, path, std::strerror(error));
    return {error};
}

// An open file; the destructor closes it.
class Handle {
public:
    Handle(const std::string& path, int flags, mode_t mode = 0666) : number(::open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    ~Handle() { if (number >= 0) ::close(number); }
    Handle(const Handle&) = delete;
    int Number() const { return number; }

private:
    int number;
};

int WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) return -1;
        if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
    }
    return 0;
}

FileResult Write(const std::string& path, std::string_view bytes, int flags, mode_t mode) {
    return Change("write", path, [&] {
        Handle file(path, O_WRONLY | O_CREAT | flags, mode);
        return file.Number() < 0 ? -1 : WriteAll(file.Number(), bytes);
    });
}

template <class Iterator>
std::vector<FileEntry> Entries(const std::string& folder, bool withFolders) {
    std::vector<FileEntry> entries;
    std::error_code error;
    for (Iterator each(folder, error), end; !error && each != end; each.increment(error)) {
        struct stat facts;
        if (::stat(each->path().c_str(), &facts) != 0) continue;   // deleted since it was listed, or a link to nothing
        bool isFolder = S_ISDIR(facts.st_mode);
        if (isFolder && !withFolders) continue;
        int64_t time = int64_t(facts.st_mtim.tv_sec) * 1000 + facts.st_mtim.tv_nsec / 1'000'000;
        entries.push_back({each->path().lexically_relative(folder), facts.st_size, time, isFolder});
    }
    if (error && error != std::errc::no_such_file_or_directory) Log::Error("Cannot list {}: {}", folder, error.message());
    std::ranges::sort(entries, {}, &FileEntry::name);
    return entries;
}

std::string PrivateFolder(std::string path) {
    Files::MakeFolders(path);
    ::chmod(path.c_str(), 0700);
    return path;
}

std::string Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

// The folder for the player's data, if one was given; empty = the usual place.
std::string GivenFolder() {
    const std::string& given = EngineOptions::Current().data;
    return given.empty() ? Variable("ORLENTA_DATA") : given;
}

std::string UsualFolder(const char* variable, const char* otherwise) {
    std::string base = Variable(variable);
    if (!base.starts_with('/')) base = Variable("HOME") + otherwise;
    return base + "/" + LowerCase(EngineOptions::Current().title);
}

}  // namespace

bool FileResult::DiskFull() const { return error == ENOSPC || error == EDQUOT; }

std::optional<std::string> Files::Read(const std::string& path) {
    auto fail = [&]() -> std::optional<std::string> {
        if (errno != ENOENT) Log::Error("Cannot read {}: {}", path, std::strerror(errno));
        return {};
    };
    Handle file(path, O_RDONLY);
    struct stat facts;
    if (file.Number() < 0 || ::fstat(file.Number(), &facts) != 0) return fail();
    std::string bytes(static_cast<size_t>(facts.st_size), '\0');
    size_t done = 0;
    while (done < bytes.size()) {
        ssize_t more = ::read(file.Number(), bytes.data() + done, bytes.size() - done);
        if (more < 0 && errno == EINTR) continue;
        if (more < 0) return fail();
        if (more == 0) break;
        done += static_cast<size_t>(more);
    }
    bytes.resize(done);
    return bytes;
}

FileResult Files::Replace(const std::string& path, std::string_view bytes, WriteOptions options) {
    std::string aside = path + ".new";
    FileResult result = Write(aside, bytes, O_TRUNC, options.secret ? 0600 : 0666);
    if (result && options.sync) result = Sync(aside);
    if (result) result = Rename(aside, path);
    if (!result) ::unlink(aside.c_str());   // frees its space on the disk
    if (!result || !options.sync) return result;
    std::string folder = fs::path(path).parent_path();
    return Sync(folder.empty() ? "." : folder);
}

// Some disks can't sync folders, such as what a virtual machine shares with its host: they answer with EINVAL.
FileResult Files::Sync(const std::string& path) {
    return Change("sync", path, [&] {
        Handle file(path, O_RDONLY);
        return file.Number() >= 0 && (::fsync(file.Number()) == 0 || errno == EINVAL) ? 0 : -1;
    });
}

FileResult Files::Append(const std::string& path, std::string_view bytes) { return Write(path, bytes, O_APPEND, 0666); }

FileResult Files::Rename(const std::string& from, const std::string& to) {
    return Change("rename", to, [&] { return ::rename(from.c_str(), to.c_str()); });
}

FileResult Files::Delete(const std::string& path) {
    return Change("delete", path, [&] {
        std::error_code error;
        fs::remove_all(path, error);
        errno = error.value();
        return error ? -1 : 0;
    });
}

FileResult Files::PutAside(const std::string& path) {
    std::string place = path + asideMark;
    for (int i = 2; Exists(place); ++i) place = fmt::format("{}{}{}", path, asideMark, i);
    return Rename(path, place);
}

bool Files::IsPutAside(std::string_view name) { return name.find(asideMark) != name.npos; }

FileResult Files::MakeFolders(const std::string& path) {
    if (Exists(path)) return {};
    return Change("make", path, [&] {
        std::error_code error;
        fs::create_directories(path, error);
        errno = error.value();
        return error ? -1 : 0;
    });
}

bool Files::Exists(const std::string& path) { return ::access(path.c_str(), F_OK) == 0; }

std::optional<int64_t> Files::Size(const std::string& path) {
    struct stat facts;
    if (::stat(path.c_str(), &facts) != 0) return {};
    return facts.st_size;
}

std::vector<FileEntry> Files::List(const std::string& folder) { return Entries<fs::directory_iterator>(folder, true); }
std::vector<FileEntry> Files::ListTree(const std::string& folder) { return Entries<fs::recursive_directory_iterator>(folder, false); }

std::string Files::DataFolder() {
    std::string given = GivenFolder();
    return PrivateFolder(given.empty() ? UsualFolder("XDG_DATA_HOME", "/.local/share") : given);
}

std::string Files::CacheFolder() {
    std::string given = GivenFolder();
    return PrivateFolder(given.empty() ? UsualFolder("XDG_CACHE_HOME", "/.cache") : given + "/cache");
}

bool Files::LockFolder(const std::string& folder) {
    int lock = ::open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (lock < 0 || ::flock(lock, LOCK_EX | LOCK_NB) == 0) return true;   // never closed: the lock lasts until the program ends
    bool taken = errno == EWOULDBLOCK;                                    // other errors: this disk doesn't support locks
    ::close(lock);
    return !taken;
}

std::string Files::ContentFolder() {
    const std::string& given = EngineOptions::Current().content;
    if (!given.empty()) return given;
    std::error_code error;
    return fs::read_symlink("/proc/self/exe", error).parent_path() / "content";
}

void Files::SetWatcher(Watcher watcher) {
    std::lock_guard guard(TheWatch().lock);
    TheWatch().watcher = std::move(watcher);
}

bool IsSafeRelativePath(std::string_view path) {
    size_t begin = 0;
    for (size_t i = 0; i <= path.size(); ++i) {
        if (i < path.size() && path[i] != '/' && path[i] != '\\') {
            if (static_cast<unsigned char>(path[i]) < 32 || path[i] == 127) return false;
            continue;
        }
        std::string_view part = path.substr(begin, i - begin);
        if (part.empty() || part == "." || part == "..") return false;
        begin = i + 1;
    }
    return true;
}
