// The field, the dice and the buttons with which a character is named: UI/CreateRole/RoleNameForm.xml.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "game/character/role/RoleData.h"
#include "views/RoleNameFormView.h"

class RoleNameForm : public Component {
public:
    void Begin(Gender gender);                       // starts with the name of the linked account, or with a random one
    Signal<const std::string&> Named;                // with an accepted name
    Signal<> Cancelled;                              // the player leaves without a name

protected:
    void Created() override;

private:
    void PickRandomName();
    void Finish();

    RoleNameFormView view;
    Gender gender{};
    std::string name;                                // the last one that was not empty
};
