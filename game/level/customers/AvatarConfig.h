// The figures that guests come in.
#pragma once

#include "engine/core/Manager.h"

class AvatarConfig : public Manager<AvatarConfig> {
public:
    void Init();                                     // after the tables are read
    void ResetRandomNames();                         // all may come again
    void InitActivity(const std::string& activity, const std::string& avatar);   // an event brings one more
    void ClearCollectionAvatarNames(const std::string& activity);
    bool IsCollectionAvatarName(const std::string& activity, const std::string& avatar) const;

    std::vector<std::string> Names;
};
