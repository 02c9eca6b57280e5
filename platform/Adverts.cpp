#include "platform/Adverts.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Columns.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"
#include "platform/Away.h"

#include <array>

namespace {

struct Settings {
    bool BetweenScreens = false;
    float Seconds = 5;
    std::string Fails;
    ColumnList Columns() const;
};
COLUMNS(Settings, BetweenScreens, Seconds, Fails)

class Sheets : public Adverts {
public:
    explicit Sheets(Settings settings) : settings(std::move(settings)) {}

    bool Ready(AdvertKind kind) override {
        return settings.Fails != "load" && (kind == AdvertKind::Video || settings.BetweenScreens) && Clock::Instance().RealTime() >= readyFrom;
    }

    void Show(AdvertKind kind, const std::string&, std::function<void(AdvertEnd)> ended) override {
        if (!Ready(kind) || settings.Fails == "show") {
            MainLoop::Instance().Post([ended = std::move(ended)] { ended(AdvertEnd::NeverShown); });
            return;
        }
        readyFrom = Clock::Instance().RealTime() + 2.5;      // so long it takes to load the next one
        std::string title = kind == AdvertKind::Video ? "A video would run here. Stay to its end for your reward." : "An advert would run here.";
        Away::Instance().Leave({.Title = title, .Countdown = settings.Seconds}, [seconds = settings.Seconds, ended = std::move(ended)](const AwayResult& result) {
            ended(result.seconds >= seconds ? AdvertEnd::Watched : AdvertEnd::ClosedEarly);
        });
    }

private:
    Settings settings;
    double readyFrom = 0;
};

}  // namespace

std::unique_ptr<Adverts> Adverts::Desktop() {
    Settings settings;
    if (std::optional<std::string> text = Files::Read(Files::DataFolder() + "/adverts.json")) {
        auto document = JsonDocument::Parse(*text);
        ReadContext context;
        if (!document || !ReadRecord(settings, document->Root(), context)) Log::Warning("adverts.json cannot be read {}", context.problem);
    }
    return std::make_unique<Sheets>(settings);
}
