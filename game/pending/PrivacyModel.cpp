/*
 * Asks for no privacy consent, and does not keep an answer given through SetPrivacyAgreed.
 */
#include "game/lobby/PrivacyModel.h"

bool PrivacyModel::ShouldShowPrivacy() const { return false; }

void PrivacyModel::TryToShowPrivacy() {}

void PrivacyModel::SetPrivacyAgreed(bool) {}
