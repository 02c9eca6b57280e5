// Notices that rise above everything and fade, such as "Not enough coins". They are too brief for more than four or five words.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/CommonTextUIView.h"

class CommonTextUIController : public WindowOf<CommonTextUIView> {
public:
    void Show(const std::string& key);

protected:
    void PrivateAwake() override;

private:
    std::vector<Ref<Node>> idle;   // faded notices, to be reused
};

namespace CommonUtils {

CommonTextUIController* GetCommonTextWindow();
void ShowCommonTip(const std::string& key);
inline void ShowCommonWarning(const std::string& key) { ShowCommonTip(key); }

}  // namespace CommonUtils
