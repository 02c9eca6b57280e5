// Files, and where the game keeps its own. Every failure is logged here, but not a missing file, and a full disk only once for each
// folder while it stays full.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The outcome of a change: true if it succeeded.
struct FileResult {
    int error = 0;   // an errno, or 0
    explicit operator bool() const { return error == 0; }
    bool DiskFull() const;
};

struct FileEntry {
    std::string name;     // relative to the folder that was listed
    int64_t size = 0;
    int64_t time = 0;     // of the last change, in milliseconds since 1970
    bool folder = false;
};

struct WriteOptions {
    bool secret = false;  // readable only for this user
    bool sync = false;    // on return, the file is safe from a loss of power; takes about 10 ms
};

// May be used on any thread.
class Files {
public:
    static std::optional<std::string> Read(const std::string& path);
    // At any moment the file has either its old content or the new one, never a part, even if the program is killed.
    static FileResult Replace(const std::string& path, std::string_view bytes, WriteOptions options = {});
    static FileResult Append(const std::string& path, std::string_view bytes);
    // On return, a file's content, or which files are in a folder, is safe from a loss of power.
    static FileResult Sync(const std::string& path);
    static FileResult Rename(const std::string& from, const std::string& to);   // replaces what is there
    static FileResult Delete(const std::string& path);                          // a folder with all that is in it
    // For files that can't be read: renames them to "name.damaged", "name.damaged2" ..., where they are never overwritten.
    static FileResult PutAside(const std::string& path);
    static bool IsPutAside(std::string_view name);
    static FileResult MakeFolders(const std::string& path);                     // and missing ones above it

    static bool Exists(const std::string& path);
    static std::optional<int64_t> Size(const std::string& path);
    static std::vector<FileEntry> List(const std::string& folder);              // files and folders, sorted by name
    static std::vector<FileEntry> ListTree(const std::string& folder);          // all files in it and below, sorted by name

    // Both are made if missing, readable only for this user. The player's data: EngineOptions::data, else the environment variable
    // ORLENTA_DATA, else the usual place. The cache may be emptied at any time.
    static std::string DataFolder();
    static std::string CacheFolder();
    // Locks a folder until this program ends, however that happens. False if another one has locked it, such as a second start
    // of the game: they would overwrite each other's files.
    static bool LockFolder(const std::string& folder);
    // What was installed with the program: EngineOptions::content, else "content" beside it.
    static std::string ContentFolder();

    // For tests: called before each change on the disk, such as "rename". If it returns an errno, the change fails with that.
    using Watcher = std::function<int(std::string_view change, const std::string& path)>;
    static void SetWatcher(Watcher watcher);
};

// Whether a name from outside stays inside the folder that it is appended to: not absolute, no "." or "..", no empty part,
// no control character. "\" counts as "/".
bool IsSafeRelativePath(std::string_view path);
