// Switches that the game server can set while the game runs. The server is asked every ten minutes; its last usable answer counts, and
// until there is one, callers get their own defaults.
#pragma once

#include "engine/core/Json.h"
#include "engine/core/Manager.h"

struct GMCommonConfigRefreshEvent {};   // raised on EventManager when switches have changed

class GMCommonConfigManager : public Manager<GMCommonConfigManager> {
public:
    void Init();       // asks for the first time; further calls do nothing
    void Request();

    // The server's value for the key; `otherwise` if there is none, or none of this type.
    bool GetBool(std::string_view key, bool otherwise) const { return config[key].Bool(otherwise); }
    int GetInt(std::string_view key, int otherwise) const { return static_cast<int>(config[key].Int(otherwise)); }
    float GetFloat(std::string_view key, float otherwise) const { return static_cast<float>(config[key].Number(otherwise)); }
    std::string GetString(std::string_view key, std::string_view otherwise) const { return std::string(config[key].Text(otherwise)); }
    Json GetObject(std::string_view key, Json otherwise) const;   // of any type; valid until the server's next answer

private:
    void Apply(const std::string& json);
    Routine RequestAfter(float seconds);

    JsonDocument config = *JsonDocument::Parse("{}");
    std::string lastJsonStr;
    bool inited = false;
    int requestCount = 0;
};
