// Where a new player chooses how he looks. He may name himself later, in the dress shop.
#pragma once

#include "engine/core/Manager.h"

struct RoleData;

class CreateRoleUIModel : public Manager<CreateRoleUIModel> {
public:
    // True for a player who is new to the game and was created just now; false when he was there, or has played without a
    // character before.
    void Open(std::function<void(bool)> done);
    void PostClear();                                       // the login is over

    // The window's answer. Nothing is written when the save has a character by now: it may have come from the server meanwhile.
    void CreateRole(const RoleData& chosen, const std::string& name = {});
    bool IsCreated() const;
    bool IsWaiting() const { return !waiting.empty(); }

protected:
    void InitImmediately() override;

private:
    void Finish(bool created);
    std::vector<std::function<void(bool)>> waiting;
};
