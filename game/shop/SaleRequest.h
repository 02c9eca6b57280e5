// Asks the server for one kind of sale. Include this only in source files: it pulls in the messages.
#pragma once

#include "engine/core/Log.h"
#include "game/config/ReplaceLocalConfigManager.h"
#include "game/net/APIManager.h"
#include "game/schedule/SeasonRequest.h"
#include "game/shop/SaleModel.h"
#include "proto/bundle_activity.pb.h"

// `then` also gets the bundles, after the model has taken them.
template <class Request, class Reply, class Model>
void AskForSales(Model& model, void (*then)(const std::vector<SaleBundle>&) = nullptr) {
    APIManager::Instance().Send(
        model, SeasonRequest<Request>(),
        [&model, then](const Reply& reply) {
            std::vector<SaleBundle> bundles;
            for (const auto& sent : reply.bundle_activities())
                bundles.push_back({.id = sent.bundle_id(),
                                   .config = sent.config(),
                                   .start = TimeFromServer(sent.start_time()),
                                   .end = TimeFromServer(sent.end_time()),
                                   .manualEnd = sent.manual_end(),
                                   .files = {sent.resource_path().begin(), sent.resource_path().end()}});
            model.SetSales(bundles, Utils::TotalSeconds());
            if (then) then(bundles);
        },
        [](ErrorCode code, const std::string& text, const Reply*) { Log::Info("No sales: {} {}", ToString(code), text); });
}

// Adds the texts that come with a sale.
inline void AddTexts(Json rows) {
    std::vector<AddedI18nConfig> texts;
    ReadContext context;
    if (rows.IsList() && ColumnValue<std::vector<AddedI18nConfig>>::Read(texts, rows, context))
        ReplaceLocalConfigManager::Instance().AddedI18nConfigs(texts);
}
