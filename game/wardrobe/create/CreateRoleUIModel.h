// Lets a new player choose their character's looks. They can name it later, in the dress shop.
#pragma once

#include "engine/core/Manager.h"

struct RoleData;

class CreateRoleUIModel : public Manager<CreateRoleUIModel> {
public:
    // `done` gets true if a new player has just created a character, and false if there was one, or if the player has played without
    // a character before.
    void Open(std::function<void(bool)> done);
    void PostClear();                                       // when the login has ended

    // The window's answer. Writes nothing if the save has a character by now: it may have come from the server.
    void CreateRole(const RoleData& chosen, const std::string& name = {});
    bool IsCreated() const;
    bool IsWaiting() const { return !waiting.empty(); }
    std::function<void()> SignIn;                           // set by the title: players with an account need no new character

private:
    void Finish(bool created);
    std::vector<std::function<void(bool)>> waiting;
};
