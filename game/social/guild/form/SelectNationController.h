// Lets the player search for and choose a guild's country.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/SelectNationView.h"

class SelectNationController : public WindowOf<SelectNationView> {
public:
    // `taken` is called with the code of the chosen country.
    static void Open(const std::string& code, std::function<void(const std::string&)> taken);

private:
    struct Nation {
        std::string code, name;                              // the name in the player's language
    };
    void PrivateAwake() override;
    void Refresh(const std::string& part);

    std::vector<Nation> all, showList;                       // in the table's order
    std::string selectCountry;
    std::function<void(const std::string&)> callback;
};
