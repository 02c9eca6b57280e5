// The switches that the game server can set while the game runs. It is asked again every ten minutes; until its first answer all are as
// the game has them itself, and without a new one the last holds.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/Json.h"

struct GMCommonConfigRefreshEvent {};   // on the bus between features: the switches have changed

class GMCommonConfigManager : public Manager<GMCommonConfigManager> {
public:
    void Init();       // asks for the first time; further calls do nothing
    void Request();

    // What the server said under the key, or the default when that is nothing of this kind.
    bool GetBool(std::string_view key, bool otherwise) const { return config[key].Bool(otherwise); }
    int GetInt(std::string_view key, int otherwise) const { return static_cast<int>(config[key].Int(otherwise)); }
    float GetFloat(std::string_view key, float otherwise) const { return static_cast<float>(config[key].Number(otherwise)); }
    std::string GetString(std::string_view key, std::string_view otherwise) const { return std::string(config[key].Text(otherwise)); }
    Json GetObject(std::string_view key, Json otherwise) const;   // good until the next answer

private:
    void Take(const std::string& json);
    Routine RequestAfter(float seconds);

    JsonDocument config = *JsonDocument::Parse("{}");
    std::string LastJsonStr;
    bool Inited = false;
    int RequestCount = 0;
};
