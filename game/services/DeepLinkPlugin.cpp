/*
 * Passes links from the platform on to the game: Step keeps DeepLinks running, and an opened link
 * reaches LinkActivated, which stores, announces and reports it.
 */
#include "game/services/DeepLinkPlugin.h"

#include "engine/data/Preferences.h"
#include "game/core/EventManager.h"
#include "game/core/TextUtils.h"
#include "game/net/BIManager.h"
#include "game/net/SDKEvents.h"
#include "platform/DeepLinks.h"

void DeepLinkPlugin::Created() { Keep(DeepLinks::Instance().Opened.Add(LinkActivated)); }

void DeepLinkPlugin::Step() { DeepLinks::Instance().Step(); }

// Stored before it is announced, since a listener that handles it deletes it.
void DeepLinkPlugin::LinkActivated(const std::string& link) {
    size_t mark = link.find('?');
    std::string query = mark == link.npos ? "" : link.substr(mark + 1);
    // "open?gift=5" leaves "gift=5"; "open" and "open?" both leave nothing and are dropped
    // unannounced.
    if (query.empty()) return;
    Preferences::Instance().SetText(lastQuery, query);
    EventManager::Instance().Raise(DeepLinkEvent(Utils::ParseQueryString(link)));
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::DeepLink, {link, query});
}
