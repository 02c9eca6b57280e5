#include "platform/Adverts.h"

#include "engine/core/Clock.h"
#include "engine/core/Columns.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "platform/Away.h"

#include <algorithm>
#include <functional>

namespace {

struct Network {
    std::string Name;
    int Weight = 1;
    float Ecpm = 0;                                          // the least it pays for 1000 views
    std::string Fails;
    bool Heavy = false;
    ColumnList Columns() const;
};
COLUMNS(Network, Name, Weight, Ecpm, Fails, Heavy)

struct AdvertSettings {
    bool BetweenScreens = false, Offers = false;
    float Seconds = 5;
    std::string Fails;
    std::vector<Network> Networks;
    ColumnList Columns() const;
};
COLUMNS(AdvertSettings, BetweenScreens, Offers, Seconds, Fails, Networks)

constexpr AdvertKind kinds[] = {AdvertKind::Video, AdvertKind::BetweenScreens, AdvertKind::Offers};

const char* KeyOf(AdvertKind kind) {                         // key in the preferences
    static constexpr const char* keys[] = {"ad/global", "ad/globalinterstitial", "ad/globalofferwall"};
    return keys[static_cast<size_t>(kind)];
}

// The weights from an earlier run's remote configuration. Networks that are missing there have weight 0.
std::optional<JsonDocument> StoredWeights(AdvertKind kind) { return JsonDocument::Parse(Preferences::Instance().GetText(KeyOf(kind))); }

class DesktopAdverts : public Adverts {
public:
    explicit DesktopAdverts(AdvertSettings given) : settings(std::move(given)) {
        bool named = !settings.Networks.empty();             // without networks, the stored weights don't apply
        if (!named) settings.Networks.push_back({.Fails = settings.Fails});
        std::erase_if(settings.Networks, [weak = Device::Instance().IsWeak()](const Network& each) { return weak && each.Heavy; });
        for (AdvertKind kind : kinds) {
            auto stored = named ? StoredWeights(kind) : std::nullopt;
            for (const Network& network : settings.Networks)
                networks.push_back({network, kind, stored ? static_cast<int>(stored->Root()[network.Name].Int()) : network.Weight});
        }
        std::ranges::stable_sort(networks, std::greater(),
                                 [](const NetworkAdverts& each) { return std::pair(each.network.Ecpm, each.weight); });
    }

    bool Ready(AdvertKind kind) override { return Next(kind) != nullptr; }
    AdvertSource Source(AdvertKind kind) override {
        const NetworkAdverts* next = Next(kind);
        return next ? AdvertSource{next->network.Name, next->network.Ecpm} : AdvertSource{};
    }
    void SetWeights(AdvertKind kind, const std::map<std::string, int>& byNetwork) override {
        JsonWriter kept;
        kept.Object();
        bool any = false;
        for (const auto& [name, weight] : byNetwork) {
            if (weight <= 0) continue;
            kept.Key(name).Value(weight);
            any = true;
        }
        kept.End();
        if (any) Preferences::Instance().SetText(KeyOf(kind), kept.Text());
    }

    void Show(AdvertKind kind, const std::string&, std::function<void(AdvertEnd)> ended) override {
        NetworkAdverts* next = Next(kind);
        if (!next || next->network.Fails == "show") {
            MainLoop::Instance().Post([ended = std::move(ended)] { ended(AdvertEnd::NeverShown); });
            return;
        }
        next->readyFrom = Clock::Instance().Uptime() + 2.5;   // loading the next one takes this long, even while this one is shown
        if (kind == AdvertKind::Offers) return ShowOffers(next->network.Name, std::move(ended));
        bool video = kind == AdvertKind::Video;
        AwaySheet sheet{.Title = video ? "UI_Away_Video" : "UI_Away_Advert",
                        .EndTitle = video ? "UI_Away_VideoOver" : "",
                        .Countdown = settings.Seconds};
        Away::Instance().Leave(sheet, [seconds = settings.Seconds, ended = std::move(ended)](const AwayResult& result) {
            ended(result.seconds >= seconds ? AdvertEnd::Watched : AdvertEnd::ClosedEarly);
        });
    }

private:
    void ShowOffers(const std::string& network, std::function<void(AdvertEnd)> ended) {
        AwaySheet wall{.Title = "Other companies' offers would be here.", .Choices = {"Take one"}};
        Away::Instance().Leave(wall, [this, network, ended = std::move(ended)](const AwayResult& result) {
            if (result.choice == 0) Credited(network, 1);
            ended(result.choice == 0 ? AdvertEnd::Watched : AdvertEnd::ClosedEarly);
        });
    }

    struct NetworkAdverts {
        Network network;
        AdvertKind kind;
        int weight = 0;
        double readyFrom = 0;
    };
    // The best network that has an advert loaded; null if there is none, or if adverts of this kind are off.
    NetworkAdverts* Next(AdvertKind kind) {
        if ((kind == AdvertKind::BetweenScreens && !settings.BetweenScreens) || (kind == AdvertKind::Offers && !settings.Offers)) return nullptr;
        auto ready = std::ranges::find_if(networks, [kind](const NetworkAdverts& each) {
            return each.kind == kind && each.weight > 0 && each.network.Fails != "load" && Clock::Instance().Uptime() >= each.readyFrom;
        });
        return ready == networks.end() ? nullptr : &*ready;
    }

    AdvertSettings settings;
    std::vector<NetworkAdverts> networks;                    // best first
};

}  // namespace

std::unique_ptr<Adverts> Adverts::Desktop() {
    AdvertSettings settings;
    if (std::optional<std::string> text = Files::Read(Files::DataFolder() + "/adverts.json")) {
        auto document = JsonDocument::Parse(*text);
        ReadContext context;
        if (!document || !ReadRecord(settings, document->Root(), context)) Log::Warning("adverts.json cannot be read: {}", context.problem);
    }
    return std::make_unique<DesktopAdverts>(settings);
}
