// The title, where the game begins. Play logs the player in and leads to the restaurant where they played last; new players get into the
// game without a tap. It works the same without the server.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/LoginView.h"

class LoginController : public WindowOf<LoginView> {
public:
    static LoginController* Open();
    static void EnterAfterLogin(bool created);              // `created`: the character is new, so the first level begins at once
    void BindFacebook();                                    // signs in; if the account has a save, the player goes on with that

private:
    void PrivateAwake() override;
    void Started() override;

    void Play();
    Routine LogIn();
    void EnterWithAccount();
    void CreateRole();                                      // creates a character if there is none, and enters the game
    void Lock(bool locked);
    void RefreshFacebookButton();
};
