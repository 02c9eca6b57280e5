// Short texts that rise over everything and fade: "Not enough coins".
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/CommonTextUIView.h"

class CommonTextUIController : public WindowOf<CommonTextUIView> {
public:
    void ShowWarning(const std::string& key);
    void ShowTip(const std::string& key);

private:
    void PrivateAwake() override;
    void Rise(Label& kind, std::vector<Ref<Label>>& idle, const std::string& key);

    std::vector<Ref<Label>> _warningPool, _tipPool;   // those that have faded
};

namespace CommonUtils {

CommonTextUIController* GetCommonTextWindow();
void ShowCommonWarning(const std::string& key);
void ShowCommonTip(const std::string& key);

}  // namespace CommonUtils
