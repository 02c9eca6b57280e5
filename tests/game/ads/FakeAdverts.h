// Videos that end as the test wants it, in the next frame: FakeAdverts::Use().ready = false;
#pragma once

#include "engine/data/MainLoop.h"
#include "platform/Adverts.h"

struct FakeAdverts : Adverts {
    static FakeAdverts& Use() {
        auto service = std::make_unique<FakeAdverts>();
        FakeAdverts& adverts = *service;
        Adverts::Use(std::move(service));
        return adverts;
    }
    bool Ready(AdvertKind) override { return ready; }
    void Show(AdvertKind, const std::string&, std::function<void(AdvertEnd)> ended) override {
        MainLoop::Instance().Post([this, ended] { ended(end); });
    }

    bool ready = true;
    AdvertEnd end = AdvertEnd::Watched;
};
