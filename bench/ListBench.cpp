/*
 * Times a long list while it scrolls. LongList calls the function below to fill a row view for a
 * place, and each round moves the content by 30 units, runs a frame and builds the batches.
 */
#include "bench/Bench.h"

#include "engine/Engine.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/ui/widgets/LongList.h"
#include "views/RankRowView.h"

namespace {

// As fast as after a flick: a new row comes into view every third frame.
const Bench scrolling("a list of 10,000 rows that scrolls, one frame, not drawn", 0.2, [](benchmark::State& state) {
    Engine engine({.window = false, .smooth = false, .sound = false});
    Templates& templates = Templates::Instance();
    templates.Add("Screen", "<canvas name='Screen'/>");
    Node& list = *templates.Make("UI/Common/List", templates.Make("Screen"));
    auto& scroll = *list.Get<ScrollView>();
    // Places count from 0: the first row shows 1 and a score of 20,000, the last one 10,000 and
    // 10,001.
    LongList::Show<RankRowView>(scroll, 10'000, [](RankRowView& row, int place) {
        row.PlaceText->SetText(std::to_string(place + 1));
        row.NameText->SetText("Cook " + std::to_string(place + 1));
        row.ScoreText->SetText(std::to_string(20'000 - place));
    });
    Batches batches;
    float step = 30;
    auto frame = [&] {
        Node& content = *scroll.Content();
        float at = content.Anchored().y;
        // Turns 1,000 units before either end, so the list keeps moving however many rounds are
        // run.
        if (at < 1'000) step = 30;
        if (at > content.Size().y - 1'000) step = -30;
        content.SetAnchored({content.Anchored().x, at + step});
        engine.Frame(1 / 60.0f);
        Screen::Instance().Build(batches);
    };
    for (int i = 0; i < 100; ++i) frame();   // the first frames load pictures and make glyphs
    for (auto _ : state) frame();
});

}  // namespace
