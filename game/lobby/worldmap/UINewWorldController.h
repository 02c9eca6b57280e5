// The next world, before the player's first visit: they download it here, and pay for the journey with keys.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/UINewWorldView.h"

class UINewWorldController : public WindowOf<UINewWorldView> {
public:
    static UINewWorldController* Open(int worldId, UIWindowType type);   // null when there is no such world
    void OnBtnUnlock();                                     // pays without leaving, and gives unlimited energy; nothing calls it now
    void OnBtnFindKey();                                    // leads to the next key on the map; nothing calls it now

private:
    void PrivateAwake() override;
    void Show(int worldId);
    void Refresh();
    bool IsFirstJourney() const;                            // a guide leads the player on; missing files are downloaded on the way
    void ShowProgress(float part);
    std::string DownloadTag() const;
    void OnBtnDownload();
    void Download();                                        // or joins the download that is running
    void OnBtnEnter();
    void ReportUnlocked() const;

    int wantWorldId = -1;
    int hasKey = 0, needKey = 0;                            // when they were last looked up
    bool downloading = false;
};
