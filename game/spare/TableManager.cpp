#include "game/spare/TableManager.h"

#include "engine/core/Ascii.h"
#include "engine/core/Log.h"
#include "engine/data/Assets.h"
#include "engine/data/Files.h"

static std::string TestFolder() { return Files::DataFolder() + "/TestConfig"; }

bool TableManager::CheckDebugConfigDirExists() const { return Files::Exists(TestFolder()); }

std::string TableManager::GetTextAsset(const std::type_info& row, const std::string& folder) const {
    std::string name = LowerCase(ClassName(row));
    for (size_t at; (at = name.find("table")) != std::string::npos;) name.erase(at, 5);
    if (DEVELOPMENT) {
        std::string file = TestFolder() + "/" + name + ".json";
        if (Files::Exists(file)) return Files::Read(file).value_or("");
    }
    std::string path = (folder.empty() ? tableLocation : folder) + "/" + name;
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Text);
    if (!asset) Log::Error("There is no table \"{}\"", path);
    return asset ? std::string(asset->First()) : "";
}

void TableManager::ReadRows(const std::type_info& row, std::string_view json, const std::function<bool(Json, ReadContext&)>& read) {
    if (json.empty()) return;
    std::string problem;
    std::optional<JsonDocument> document = JsonDocument::Parse(json, &problem);
    ReadContext context;
    if (document && !read(document->Root().IsList() ? document->Root() : document->Root()["v"], context)) problem = context.problem;
    if (!problem.empty()) Log::Error("The rows of {} cannot be read: {}", ClassName(row), problem);
}
