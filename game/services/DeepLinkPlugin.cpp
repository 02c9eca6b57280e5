#include "game/services/DeepLinkPlugin.h"

#include "engine/data/Preferences.h"
#include "game/core/EventManager.h"
#include "game/core/SDKEvents.h"
#include "game/core/TextUtils.h"
#include "game/services/BIManager.h"
#include "platform/DeepLinks.h"

void DeepLinkPlugin::Created() { Keep(DeepLinks::Instance().Opened.Add(LinkActivated)); }

void DeepLinkPlugin::Step() { DeepLinks::Instance().Step(); }

// Kept only then: who hears of it forgets the one before.
void DeepLinkPlugin::LinkActivated(const std::string& link) {
    size_t mark = link.find('?');
    std::string query = mark == link.npos ? "" : link.substr(mark + 1);
    if (query.empty()) return;
    EventManager::Instance().Raise(DeepLinkEvent(Utils::ParseQueryString(link)));
    Preferences::Instance().SetText(lastQuery, query);
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::DeepLink, {link, query});
}
