#include "game/services/PrivacyModel.h"

#include "engine/data/Preferences.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/UIManager.h"

static constexpr const char *agreedKey = "GDPR", *window = "Common/PrivacyPolicy";

bool PrivacyModel::ShouldShowPrivacy() const {
    return !PlayerSave().Privacy_agreed && !Preferences::Instance().Has(agreedKey);
}

bool PrivacyModel::TryToShowPrivacy() {
    if (!ShouldShowPrivacy()) return false;
    const UIWindow* open = UIManager::Instance().GetUIWindow(window);
    return (open && open->IsOpen()) || UIManager::Instance().OpenWindow(window, UIWindowType::Normal);
}

void PrivacyModel::SetPrivacyAgreed(bool agreed) {
    if (agreed) Preferences::Instance().SetInt(agreedKey, 1);
    else Preferences::Instance().Delete(agreedKey);
    PlayerSave().Privacy_agreed = agreed;
}
