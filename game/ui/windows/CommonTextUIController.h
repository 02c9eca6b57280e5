// Notices that rise over everything and fade, too soon for more than four or five words: "Not enough coins".
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/CommonTextUIView.h"

class CommonTextUIController : public WindowOf<CommonTextUIView> {
public:
    void Show(const std::string& key);

private:
    void PrivateAwake() override;

    std::vector<Ref<Node>> idle;   // those that have faded
};

namespace CommonUtils {

CommonTextUIController* GetCommonTextWindow();
void ShowCommonTip(const std::string& key);
inline void ShowCommonWarning(const std::string& key) { ShowCommonTip(key); }

}  // namespace CommonUtils
