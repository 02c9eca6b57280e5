// Offers the game without adverts.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/RemoveAdsNoticeView.h"

class RemoveAdsNoticeController : public WindowOf<RemoveAdsNoticeView> {
public:
    static constexpr const char* Path = "RemoveAds/RemoveAdsNotice";
    static RemoveAdsNoticeController* Open();
    static void CloseIfOpen();                               // the one that is open, if any

private:
    void PrivateAwake() override;
    void Buy();
};
