#include "game/net/PrivacyModel.h"

#include "engine/data/Preferences.h"
#include "game/save/StorageCook.h"

static constexpr const char* agreedKey = "GDPR";

bool PrivacyModel::ShouldShowPrivacy() const {
    return !PlayerSave().Privacy_agreed && !Preferences::Instance().Has(agreedKey);
}

void PrivacyModel::SetPrivacyAgreed(bool agreed) {
    if (agreed) Preferences::Instance().SetInt(agreedKey, 1);
    else Preferences::Instance().Delete(agreedKey);
    PlayerSave().Privacy_agreed = agreed;
}
