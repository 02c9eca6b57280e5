// Asks the server for one kind of sales. Only for the source files of their models: it sees the messages.
#pragma once

#include "game/config/ReplaceLocalConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/net/AssetConfigController.h"
#include "game/shop/SaleModel.h"
#include "proto/bundle_activity.pb.h"

template <class Request, class Reply, class Model>
void AskForSales(Model& model) {
    Request request;
    request.set_platform(Tessaly::Network::API::Protocol::PLATFORM_GOOGLE);
    request.set_version(ParseNumber<uint64_t>(AssetConfigController::Instance().VersionCode).value_or(0));
    APIManager::Instance().Send(
        model, request,
        [&model](const Reply& reply) {
            std::vector<SaleBundle> bundles;
            auto time = [](uint64_t milliseconds) { return static_cast<int64_t>(std::min<uint64_t>(milliseconds, INT64_MAX)); };
            for (const auto& sent : reply.bundle_activities())
                bundles.push_back({.id = sent.bundle_id(), .config = sent.config(), .start = time(sent.start_time()), .end = time(sent.end_time()),
                                   .manualEnd = sent.manual_end(), .files = {sent.resource_path().begin(), sent.resource_path().end()}});
            model.Take(bundles);
        });
}

// The words that a sale brings along.
inline void AddWords(Json rows) {
    std::vector<AddedI18nConfig> words;
    ReadContext context;
    if (rows.IsList() && ColumnValue<std::vector<AddedI18nConfig>>::Read(words, rows, context)) ReplaceLocalConfigManager::Instance().AddedI18nConfigs(words);
}
