// The question or message that any feature can put to the player:
//
//     NoticeController::Open(*this, {.DescString = text, .OKCallback = [this] { Leave(); }, .HasCancelButton = true});
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/NoticeView.h"

struct NoticeUIData {
    std::string DescString;                          // in the player's language
    std::function<void()> OKCallback;
    std::string OKButtonText;                        // empty: OK
    bool HasCancelButton = false;
    std::function<void()> CancelCallback;
    std::string CancelButtonText;                    // empty: no
    bool HasCloseButton = true;                      // it closes and calls nothing
    bool NoTweenClose = false;                       // gone at once
    bool IsLockSystemBack = false;                   // the back key does nothing meanwhile
    bool IsHighSortingOrder = false;                 // above everything
    const char* Sound = nullptr;                     // in place of the usual one
};

class NoticeController : public WindowOf<NoticeView> {
public:
    // Whose question it is gets the answer, unless that one is gone by then. One that comes while another is open is put first, and
    // then the other one again.
    static NoticeController* Open(Component& owner, NoticeUIData data);
    static bool IsLockSystemBack();

    void Close() override;

private:
    struct Question {
        Ref<Component> owner;
        NoticeUIData data;
    };
    void PrivateAwake() override;
    void ReloadUi();
    void Answer(std::function<void()> NoticeUIData::*callback);

    std::vector<Question> asked;                     // the last one is shown
};
