// The title, where the game begins. A tap on Play logs the player in and brings him to the restaurant where he played last; whoever
// has no character yet goes there by himself. Without the server the way is the same.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/LoginView.h"

class LoginController : public WindowOf<LoginView> {
public:
    static LoginController* Open();
    void BindFacebook();                                    // signs in; who has a kitchen with that account goes on in it

private:
    void PrivateAwake() override;
    void Started() override;

    void Play();
    Routine LogIn();
    void CreateRole();                                      // and on into the game
    void Lock(bool locked);
    void RefreshFacebookButton();
};

// The player has logged in with an account, or linked one.
struct LoginStateChangedEvent {};
