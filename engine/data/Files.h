// The files of this machine, and where the game keeps its own. Every failure is logged here; a missing file is none, and a
// full disk is told only once while it stays full.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a change came to: true when it was done.
struct FileResult {
    int error = 0;   // as the system numbers it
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
    bool secret = false;  // readable for nobody but this user
    bool sync = false;    // survives a loss of power from here on; takes some ten milliseconds
};

// May be used on any thread.
class Files {
public:
    static std::optional<std::string> Read(const std::string& path);
    // Whoever reads the file, or ends this program, meets the old content or the new one, never a part.
    static FileResult Replace(const std::string& path, std::string_view bytes, WriteOptions options = {});
    static FileResult Append(const std::string& path, std::string_view bytes);
    static FileResult Rename(const std::string& from, const std::string& to);   // over what stands there
    static FileResult Delete(const std::string& path);                          // a folder with all that is in it
    // For what cannot be read: it stays beside its place as "name.damaged", "name.damaged2" ..., where nothing is written over.
    static FileResult PutAside(const std::string& path);
    static bool IsPutAside(std::string_view name);
    static FileResult MakeFolders(const std::string& path);                     // and those above it

    static bool Exists(const std::string& path);
    static std::optional<int64_t> Size(const std::string& path);
    static std::vector<FileEntry> List(const std::string& folder);              // files and folders, by name
    static std::vector<FileEntry> ListTree(const std::string& folder);          // all files in it and below, by name

    // Both stand when they are returned, readable for nobody else. The player's data: EngineOptions::data, else the
    // variable ORLENTA_DATA, else the usual place. The cache may be emptied at any time.
    static std::string DataFolder();
    static std::string CacheFolder();
    // Keeps a folder for this program until it ends, however that happens. False when another one, a second start of the game
    // perhaps, has it: the two would write over each other's files.
    static bool Claim(const std::string& folder);
    // What was installed with the program: EngineOptions::content, else "content" beside it.
    static std::string ContentFolder();

    // For tests: asked before each single change on the disk, such as "rename". An answer other than 0 becomes its error.
    using Watcher = std::function<int(std::string_view change, const std::string& path)>;
    static void SetWatcher(Watcher watcher);
};

// Whether a name from outside stays inside the folder that it is appended to: not absolute, no "..", no empty part, no
// control character. "\" counts as "/".
bool IsSafeRelativePath(std::string_view path);
