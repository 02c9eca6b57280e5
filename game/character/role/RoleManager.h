// The characters, first of all the player's own.
#pragma once

#include "engine/core/Manager.h"
#include "engine/draw/Sprite.h"

class Role;

class RoleManager : public Manager<RoleManager> {
public:
    ::Role* mainRole() const;                                // null before he is created
    void InitConfig();                                      // the tables were read
    void Clear();                                           // another player comes
    // His figure goes under this node, to its origin. An empty id is the player's own.
    void SetMount(Node* parent, const std::string& roleId = {}, bool keepWorldPosition = false);
    Node* CreateTempRole(const std::string& dress);         // a figure in these clothes; null when it cannot be made

    void GetMainRoleIconAsync(std::function<void(SpriteRef)> done);   // his head; none: keep the picture that is there
};
