/*
 * Loads the game's texts for each supported language and looks them up by key. A text may contain
 * others as %{key}; Expansion inserts them when a text is requested, so the tables keep the raw
 * form. LoadBakLocale reads the built-in texts and InitConfigs the full set; Find searches both,
 * after the replacements, and GetLocalString expands what it finds.
 */
#include "game/config/LocaleConfigManager.h"

#include "engine/core/Log.h"
#include "game/config/ConfigFile.h"
#include "game/config/LocalizationManager.h"
#include "game/config/ReplaceLocalConfigManager.h"

namespace {

struct LocaleItemConfig {
    std::string Key, Value;
    ColumnList Columns() const;
};
COLUMNS(LocaleItemConfig, Key, Value)

// Replaces references to other texts by those texts.
class Expansion {
public:
    using Find = std::function<const std::string*(const std::string& key)>;
    // Only a reference to find is kept, so callers must hold it in a variable of type Find that
    // outlives this object. A lambda passed directly would become a temporary and dangle.
    explicit Expansion(const Find& find) : find(find) {}

    std::string Text(const std::string& key) {
        const std::string* text = find(key);
        // A missing text shows its key, also inside another text: an unknown %{abc} becomes "abc".
        if (!text) return key;
        if (text->find("%{") == std::string::npos) return *text;
        std::string out;
        std::string_view rest = *text;
        // open lists the texts being expanded, from the outermost to this one. The key is removed
        // at the end, so a text may be inserted twice side by side but not within itself.
        open.push_back(key);
        while (true) {
            size_t at = rest.find("%{");
            // Searching from at + 3 demands a name of at least one character, so "%{}" alone stays
            // as it is.
            size_t end = at == rest.npos ? at : rest.find('}', at + 3);
            if (end == rest.npos) break;
            // In "Hi %{name}!" at is 3 and end is 9, so four characters from 5 on are the name,
            // and "!" remains for the next round.
            std::string name(rest.substr(at + 2, end - at - 2));
            out += rest.substr(0, at);
            // The reference stays if its text refers back to this one, or if too many texts have been inserted.
            if (std::ranges::find(open, name) != open.end() || --left < 0) {
                endless = true;
                out += rest.substr(at, end + 1 - at);
            } else {
                out += Text(name);
            }
            rest.remove_prefix(end + 1);
        }
        open.pop_back();
        // Adds what follows the last reference, including a "%{" that is never closed.
        return out.append(rest);
    }
    bool Endless() const { return endless; }

private:
    const Find& find;
    std::vector<std::string> open;
    // Shared by all nested calls, since texts without any circle can also explode: ten levels that
    // each insert the next one twice would make over 1000 insertions. The 101st is refused and
    // counts as endless.
    int left = 100;          // texts that may still be inserted, to limit the length
    bool endless = false;
};

// One language.
struct LocaleTable {
    std::unordered_map<std::string, std::string> texts;

    void Read(TableReader& file) {
        std::vector<LocaleItemConfig> rows;
        file.Value("it", file.Root(), rows);
        if (rows.empty()) file.Fail("it has no texts");
        for (LocaleItemConfig& row : rows) {
            // A row without a key is logged and skipped; of two rows with the same key the later
            // one stays.
            if (row.Key.empty()) Log::Error("The text \"{}\" has no key", row.Value);
            else texts[row.Key] = std::move(row.Value);
        }
        Expansion::Find find = [this](const std::string& key) {
            auto found = texts.find(key);
            return found == texts.end() ? nullptr : &found->second;
        };
        // Runs after all rows are stored, because a text may refer to a later one. Each text gets
        // a new Expansion, as the limit and the endless flag are never reset. Only this table is
        // searched, so circles across tables show up no earlier than in GetLocalString.
        for (auto& [key, text] : texts) {
            if (text.find("%{") == std::string::npos) continue;
            Expansion expansion(find);
            expansion.Text(key);
            if (expansion.Endless()) file.Fail(fmt::format("the text of {} refers to itself", key));
        }
    }
};

}  // namespace

void LocaleConfigManager::LoadBakLocale() {
    // Does nothing once any language is loaded; if none could be read, the next call tries again.
    if (!bakLocaleConfigs.empty()) return;
    for (const std::string& locale : LocalizationManager::Instance().supportedLocale)
        if (auto table = ConfigFile::BuiltIn("Export/Configs/LocaleConfig/locale_loading_" + locale).Read<LocaleTable>())
            bakLocaleConfigs[locale] = std::move(table->texts);
}

void LocaleConfigManager::InitConfigs() {
    for (const std::string& locale : LocalizationManager::Instance().supportedLocale) {
        std::string name = "locale_" + locale;
        // A language that can't be read keeps the texts it had. A successful read replaces them,
        // which invalidates pointers that Find returned earlier.
        if (auto table = ConfigFile("Configs/LocaleConfig/" + name, name).Read<LocaleTable>())
            localeConfigs[locale] = std::move(table->texts);
    }
}

const std::string* LocaleConfigManager::Find(const std::string& key, const std::string& locale) const {
    // The first source that has the key wins, even with an empty text. All three are tried in the
    // wanted language before any English one.
    for (const Locales* source : {&ReplaceLocalConfigManager::Instance().GetLocaleConfigs(), &localeConfigs, &bakLocaleConfigs}) {
        auto texts = source->find(locale);
        if (texts == source->end()) continue;
        if (auto found = texts->second.find(key); found != texts->second.end()) return &found->second;
    }
    return locale == "en" ? nullptr : Find(key, "en");   // texts without a translation are shown in English
}

std::string LocaleConfigManager::GetLocalString(const std::string& key, const std::string& locale) const {
    // Each reference is looked up on its own, so a translated text can contain an English part
    // where that part has no translation.
    Expansion::Find find = [&](const std::string& name) { return Find(name, locale); };
    Expansion expansion(find);
    std::string text = expansion.Text(key);
    if (expansion.Endless()) Log::Error("The text of {} refers to itself", key);
    return text;
}
