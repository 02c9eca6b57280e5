// The window in which a new player creates their character. Its first page, man or woman, is all that is needed. Looks and name are left
// to the dress shop, or follow on two more pages if "createRoleInThreePages" is set (GMCommonConfigManager).
#pragma once

#include "game/character/role/RoleData.h"
#include "game/ui/windows/UIWindow.h"
#include "views/CreateRoleUIView.h"

class Figure;

class CreateRoleUIController : public WindowOf<CreateRoleUIView> {
public:
    static CreateRoleUIController* Open();
    void SwitchNext() { ShowPage(page + 1); }
    void SwitchPrev() { ShowPage(page - 1); }

private:
    void PrivateAwake() override;
    void Resized() override;
    void Step() override;
    void OnCloseWindow(bool destroy) override;
    void ShowPage(int number);

    void ShowCard(const RoleCardView& card, Gender gender);
    void Select(Gender gender);
    void BeginLook();
    void ExplainLook();

    int page = 0;                                    // 0: man or woman, 1: looks, 2: name
    RoleData chosen;
    Ref<Figure> figure;                              // before the mirror
};
