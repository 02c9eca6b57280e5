// The window in which a new player makes his character.
#pragma once

#include "game/character/role/RoleData.h"
#include "game/ui/windows/UIWindow.h"
#include "views/CreateRoleUIView.h"

class Figure;

class CreateRoleUIController : public WindowOf<CreateRoleUIView> {
public:
    static CreateRoleUIController* Open();

private:
    void PrivateAwake() override;
    void Resized() override;
    void Step() override;
    void OnCloseWindow(bool destroy) override;
    void ShowCard(const RoleCardView& card, Gender gender);
    void Select(Gender gender, bool greets);

    RoleData chosen;
    Ref<Figure> figure;                              // before the mirror
};
