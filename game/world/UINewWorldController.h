// The next world, before the player's first visit: he downloads it, and pays his way with keys.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/UINewWorldView.h"

class UINewWorldController : public WindowOf<UINewWorldView> {
public:
    static UINewWorldController* Open(int worldId, UIWindowType type);   // null when there is no such world
    void OnBtnUnlock();                                     // pays, but stays; unlimited energy is offered for it
    void OnBtnFindKey();                                    // leads to the next one that the map shows

private:
    void PrivateAwake() override;
    void Show(int worldId);
    void Refresh();
    bool IsFirstJourney() const;                            // a guide leads him on; what is missing comes with the way there
    void ShowProgress(float part);
    std::string DownloadTag() const;
    void OnBtnDownload();
    void Download();                                        // or follows the one that is under way
    void OnBtnEnter();
    void ReportUnlocked() const;

    int WantWorldId = -1;
    int hasKey = 0, needKey = 0;                            // when it was opened
    bool downloading = false;
};
