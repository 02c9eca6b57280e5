#include "server/Seasons.h"

#include "proto/activity.pb.h"
#include "proto/bundle_activity.pb.h"
#include "proto/others.pb.h"
#include "proto/shop.pb.h"

using namespace Tessaly::Network::API::Protocol;

ANSWER(GetResActivities) {
    for (const RunningSeason& season : FindSeasons(visit, "activities")) {
        ResActivity& sent = *reply.add_activities();
        sent.set_activity_id(season.id);
        sent.set_activity_type(std::string(season.file["type"].Text()));
        sent.set_activity_sub_type(std::string(season.file["subType"].Text()));
        sent.set_start_time(season.start);
        sent.set_end_time(season.end);
        sent.set_reward_end_time(season.rewardEnd);
        sent.set_manual_end(season.file["ended"].Bool());
        sent.set_config(season.config.Write());
        for (const std::string& resource : season.resources) sent.add_resource_path(resource);
    }
    return SUCCESS;
}

static void Add(BundleResActivity& sent, const RunningSeason& season) {
    sent.set_bundle_id(season.id);
    sent.set_start_time(season.start);
    sent.set_end_time(season.end);
    sent.set_manual_end(season.file["ended"].Bool());
    sent.set_config(season.config.Write());
    for (const std::string& resource : season.resources) sent.add_resource_path(resource);
}

// The "config" of a gem sale is a ShopSaleConfig: see proto/shop.proto.
ANSWER(GetShopConfig) {
    for (const RunningSeason& season : FindSeasons(visit, "gems")) {
        ShopSaleConfig sent;
        if (!ReadConfig(season, sent)) continue;
        sent.set_shop_sale_ins_id(season.id);
        sent.set_start_time(season.start);
        sent.set_end_time(season.end);
        sent.set_manual_end(season.file["ended"].Bool());
        *reply.add_shop_sale_configs() = std::move(sent);
    }
    return SUCCESS;
}

ANSWER(GetResBundles) {
    for (const RunningSeason& season : FindSeasons(visit, "sales")) Add(*reply.add_bundle_activities(), season);
    return SUCCESS;
}

ANSWER(GetNewResBundles) {
    for (const RunningSeason& season : FindSeasons(visit, "offers")) Add(*reply.add_bundle_activities(), season);
    return SUCCESS;
}

// The "config" of news is an Announcement: see proto/others.proto.
ANSWER(ListAnnouncements) {
    for (const RunningSeason& season : FindSeasons(visit, "news")) {
        Announcement sent;
        if (season.file["ended"].Bool() || visit.now >= season.end || !ReadConfig(season, sent)) continue;
        sent.set_announcement_id(season.id);
        sent.set_start_time(season.start);
        sent.set_end_time(season.end);
        if (sent.img_url().starts_with('/')) sent.set_img_url(visit.settings.address + sent.img_url());
        *reply.add_announcement() = std::move(sent);
    }
    return SUCCESS;
}
