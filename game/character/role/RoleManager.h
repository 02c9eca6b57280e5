// The player's own character, and figures and heads of others. Those are not stored here: they end when their nodes do.
#pragma once

#include "engine/core/Manager.h"
#include "engine/draw/Sprite.h"
#include "game/character/role/Role.h"

#include <deque>

struct SetConfig;

class RoleManager : public Manager<RoleManager> {
public:
    ::Role* mainRole();                                      // null until the character is created
    void InitConfig();                                      // when the tables were read
    void Clear();                                           // at the title, as another player may sign in there
    // Moves the player's figure to this node's origin. Without a node it is kept out of sight.
    void SetMount(Node* parent, bool keepWorldPosition = false);

    // -- Clothes that the player gets. Add also puts them on, and pictures of the character are drawn again (RoleHeadChangeEvent).
    static void OwnPart(int partId);
    static void OwnSuit(const SetConfig& suit);             // with its parts
    void AddPart(int partId);
    void AddSuit(int suitId);
    // Returns the reward and its count; for clothes that the player owns already, their price in banknotes instead, if they have one.
    static std::pair<int, int> ReplaceOwned(int reward, int count);

    // -- Figures of other players, from the text that their games have sent. An unreadable text gives a figure in the default clothes.
    Node* CreateTempRole(const std::string& dress);         // the caller must give it a parent
    // Made later, one in each frame, so that a long list doesn't stop the game. If `done` gives it no parent, it is destroyed.
    void CreateTempRoleAsync(const std::string& dress, std::function<void(Node*)> done);
    Node* CreateTempRoleBySuit(int suitId);                 // the player's character in this suit, or another one of the suit's gender
    RoleData GenRoleDataBySuit(int suitId);

    // -- Heads, as icons of 128 pixels, drawn later. Equal heads are drawn only once while one of them is in use.
    void GetMainRoleIconAsync(std::function<void(SpriteRef)> done);   // null until the character is created: keep the old picture
    void GetTempIconAsync(const std::string& dress, std::function<void(SpriteRef)> done);   // `done` is called at once if it is in use

    static Node& MakeFigure(const RoleData& role, bool atOnce = true);

protected:
    void Created() override;
    void Step() override;                                   // one of the tasks

private:
    void PutOn(void (RoleData::*change)(int), int id);
    void AddTask(std::function<void()> task);
    RoleData Read(const std::string& dress);
    SpriteRef HeadOf(const RoleData& role);

    ::Role player;
    std::deque<std::function<void()>> tasks;
    std::map<std::string, std::weak_ptr<const Sprite>> heads;   // by what they look like
};
