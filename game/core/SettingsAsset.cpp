/*
 * Finds a text asset, parses it as JSON and lets the columns copy its root into the settings
 * object.
 */
#include "game/core/SettingsAsset.h"

#include "engine/core/Log.h"
#include "engine/data/Assets.h"

void ReadSettings(const std::string& path, ColumnList columns, void* settings) {
    // Logged as it stands if there is no asset, since only Parse can replace it.
    std::string problem = "is missing";
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Text);
    std::optional<JsonDocument> text = asset ? JsonDocument::Parse(asset->First(), &problem) : std::nullopt;
    ReadContext context;
    if (!text) Log::Error("{}: {}", path, problem);
    else if (!ReadColumns(columns, settings, text->Root(), context)) Log::Error("{}: {}", path, context.problem);
}
