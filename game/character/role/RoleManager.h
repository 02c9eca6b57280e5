// The characters, first of all the player's own. The others are figures and nothing more: they end when their nodes do.
#pragma once

#include "engine/core/Manager.h"
#include "engine/draw/Sprite.h"
#include "game/character/role/Role.h"

#include <deque>

class RoleManager : public Manager<RoleManager> {
public:
    ::Role* mainRole();                                      // null before he is created
    void InitConfig();                                      // the tables were read
    void Clear();                                           // another player comes
    // The player's figure goes under this node, to its origin. Without a node it waits out of sight.
    void SetMount(Node* parent, bool keepWorldPosition = false);

    // -- Figures of others, from what their games have sent. An unreadable text is somebody in everybody's first clothes.
    Node* CreateTempRole(const std::string& dress);         // belongs to whoever gives it a parent
    // Later, one in each frame, so that a long list does not stop the game. What `done` gives no parent goes away again.
    void CreateTempRoleAsync(const std::string& dress, std::function<void(Node*)> done);
    Node* CreateTempRoleBySuit(int suitId);                 // the player, or who might be him, in this suit
    RoleData GenRoleDataBySuit(int suitId);

    // -- Heads, as icons of 128 pixels. They come later; equal heads are drawn once while anybody shows them.
    void GetMainRoleIconAsync(std::function<void(SpriteRef)> done);   // none before he is created: keep the picture that is there
    void GetTempIconAsync(const std::string& dress, std::function<void(SpriteRef)> done);

    static Node& MakeFigure(const RoleData& role, bool atOnce = true);

protected:
    void Step() override;                                   // one of the tasks

private:
    void AddTask(std::function<void()> task);
    RoleData Read(const std::string& dress);
    SpriteRef HeadOf(const RoleData& role);

    ::Role player;
    std::deque<std::function<void()>> tasks;
    std::map<std::string, std::weak_ptr<const Sprite>> heads;   // by what they look like
};
