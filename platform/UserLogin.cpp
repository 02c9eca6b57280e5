#include "platform/UserLogin.h"

#include "engine/data/MainLoop.h"

static void Later(IUserLogin::Answer answer, SDKError error) {
    MainLoop::Instance().Post([answer = std::move(answer), error = std::move(error)] {
        if (answer) answer(std::nullopt, error);
    });
}

void IUserLogin::Login(const Permissions&, Answer answer) { Later(std::move(answer), {kErrorNotSupported, 0, "not supported"}); }
void IUserLogin::ReauthToken(const Permissions&, Answer answer) { Later(std::move(answer), {kErrorNotSupported, 0, "not supported"}); }
void IUserLogin::ChangePermission(const Permissions&, Answer answer) { Later(std::move(answer), {kErrorNotSupported, 0, "not supported"}); }
void IUserLogin::RefreshUserInfo(Answer answer) { Later(std::move(answer), {kErrorNotSupported, 0, "not supported"}); }
void IUserLogin::Logout(Answer answer) { Later(std::move(answer), {}); }
