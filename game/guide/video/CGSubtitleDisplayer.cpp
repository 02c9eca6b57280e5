/*
 * Plays the subtitle file against the clock: Begin asks the parser for the block that is due and
 * cross-fades the two labels whenever it changes. When the parser returns null, both fade out and
 * are switched off. Without the file that happens at once.
 */
#include "game/guide/video/CGSubtitleDisplayer.h"

#include "engine/core/Clock.h"
#include "engine/data/Assets.h"
#include "engine/motion/Tween.h"
#include "game/guide/video/CGSubtitleParser.h"

COMPONENT(CGSubtitleDisplayer)
COLUMNS(CGSubtitleDisplayer, file, Text, Text2, FadeTime)

void CGSubtitleDisplayer::Fade(Label& label, float alpha) const {
    Tween::Fade(label, alpha, FadeTime).Ease(alpha > 0 ? Ease::InSine : Ease::OutSine);
}

Routine CGSubtitleDisplayer::Begin() {
    AssetRef asset = Assets::Instance().Find(file, AssetKind::Text);
    CGSubtitleParser subtitles(asset ? asset->First() : std::string_view());
    double start = Clock::Instance().Time();
    Ref<Label> shown = Text, other = Text2;
    shown->SetAlpha(0);
    other->SetAlpha(0);
    const SubtitleBlock* current = nullptr;
    while (const SubtitleBlock* block = subtitles.GetForTime(Clock::Instance().Time() - start)) {
        // Comparing addresses is enough, as the parser's blocks stay in place while it lives.
        if (block != current) {
            current = block;
            std::swap(shown, other);
            shown->SetTerm(block->Text);
            Fade(*other, 0);
            // With a FadeTime of 0.3 the new line starts 0.1 seconds after the old one begins to
            // fade, and the next change is looked for after 0.4.
            co_await Seconds(FadeTime / 3);
            Fade(*shown, 1);
            co_await Seconds(FadeTime);
        }
        co_await NextFrame();
    }
    Fade(*shown, 0);
    Fade(*other, 0);
    co_await Seconds(FadeTime);
    shown->Owner().SetActive(false);
    other->Owner().SetActive(false);
}
