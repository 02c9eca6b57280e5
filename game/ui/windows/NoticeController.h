// A question or message that any feature can show to the player:
//
//     NoticeController::Open(*this, {.DescString = text, .OKCallback = [this] { Leave(); }, .HasCancelButton = true});
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/NoticeView.h"

struct NoticeUIData {
    std::string DescString;                          // in the player's language
    std::function<void()> OKCallback;
    std::string OKButtonText;                        // "OK" if empty
    bool HasCancelButton = false;
    std::function<void()> CancelCallback;
    std::string CancelButtonText;                    // "No" if empty
    bool HasCloseButton = true;                      // the cross closes the notice and calls nothing
    bool NoTweenClose = false;                       // closes without animation
    bool IsLockSystemBack = false;                   // the back key does nothing while the notice is open
    bool IsHighSortingOrder = false;                 // above everything
    const char* Sound = nullptr;                     // played on opening instead of the usual one
};

class NoticeController : public WindowOf<NoticeView> {
public:
    // The callbacks run only if `owner` still exists then. If another notice is open, the new one is shown first and the other one
    // again after it.
    static NoticeController* Open(Component& owner, NoticeUIData data);
    static void TakeBack(const std::string& words);  // closes the notice that says this, or removes it from below another one
    static bool IsLockSystemBack(bool orHidden = false);   // whether the shown question does, or with `orHidden` any below it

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
