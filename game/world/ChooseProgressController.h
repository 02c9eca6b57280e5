// For a player with saves from two devices: shows how far each has come, and lets them choose which one to keep.
#pragma once

#include "game/net/Profile.h"
#include "game/ui/windows/UIWindow.h"
#include "views/ChooseProgressView.h"

// What the player sees of a save.
struct ChooseProgressData {
    // Empty if `json` is no save.
    static std::optional<ChooseProgressData> Read(std::string_view json);

    int MaxLevel = 0;                                // the highest level won
    int DiamondNum = 0, CoinNum = 0, BillNum = 0;
    double Time = 0;                                 // when it was played last; milliseconds since 1970
};

class ChooseProgressController : public WindowOf<ChooseProgressView> {
public:
    static constexpr const char* Path = "Common/ChooseProgress";
    static ChooseProgressController* Open(const Profile& server);
    static bool IsOpenWindow();                      // the back key does nothing then

private:
    void PrivateAwake() override;
    void Started() override;
    void OnCloseWindow(bool destroy) override;       // without a choice, the player is asked again
    void SetData(const Profile& server);
    static void Show(ProgressCardView& card, const std::optional<ChooseProgressData>& save, bool last);
    void OnClickKeep(bool server);
    void Choose(bool useServer);

    Profile serverProfile;
    std::optional<bool> further;                     // whether the server's save has the higher level; empty if both have the same
    bool chosen = false;
};
