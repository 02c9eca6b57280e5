#include "engine/draw/Backdrop.h"

#include "engine/draw/Renderer.h"

#include <SDL.h>

static void FillWithPaper(SDL_Renderer* renderer, const SDL_Rect* part) {
    SDL_SetRenderDrawColor(renderer, 255, 246, 230, 255);
    SDL_RenderFillRect(renderer, part);
}

Backdrop::~Backdrop() {
    if (texture) SDL_DestroyTexture(texture);
}

bool Backdrop::MakeTexture(int wide, int high) {
    if (texture && wide == width && high == height) return true;
    if (texture) SDL_DestroyTexture(texture);
    texture = SDL_CreateTexture(Renderer::Get().renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, wide, high);
    if (texture) {
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_NONE);
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeNearest);   // a part looks exactly as in the whole
    }
    width = wide;
    height = high;
    return texture;
}

void Backdrop::Update(const Batches& before, const Batches& now, int wide, int high) {
    constexpr int patience = 8;
    Batches::Place same = now.SameUpTo(before), wanted = std::min(painted, same);
    still = std::min(still, same);
    if (same == Batches::Place{}) {   // not even the first picture is the same, as in another scene
        pictures = 0;
        still = Batches::end;
    } else if (++pictures % patience == 0) {
        // What hasn't changed for this long probably won't for as long again. Is that worth painting the backdrop again?
        Batches::Place longer = std::exchange(still, Batches::end);
        if (float all = now.Area(longer); (all - now.Area(wanted)) * patience > all) wanted = longer;
    }
    // Copying it costs as much as one picture that fills the screen.
    if (now.Area(wanted) <= static_cast<float>(wide) * static_cast<float>(high)) wanted = {};
    uint32_t pages = now.LastChange(wanted);
    if (wanted == painted && pages == changed && wide == width && high == height) return;
    painted = {};
    if (wanted == painted || !MakeTexture(wide, high)) return;
    SDL_Renderer* renderer = Renderer::Get().renderer;
    SDL_Texture* target = SDL_GetRenderTarget(renderer);
    SDL_SetRenderTarget(renderer, texture);
    FillWithPaper(renderer, nullptr);
    now.Submit(renderer, {}, wanted, now.Whole());
    SDL_SetRenderTarget(renderer, target);
    painted = wanted;
    changed = pages;
}

void Backdrop::Paint(const Batches& now, const Rect& part) {
    SDL_Renderer* renderer = Renderer::Get().renderer;
    Vec2 size = part.Size();
    SDL_Rect area{static_cast<int>(part.low.x), static_cast<int>(part.low.y), static_cast<int>(size.x), static_cast<int>(size.y)};
    Batches::Place first = now.SeenFrom(part);
    if (first <= painted) {
        first = painted;
        if (painted == Batches::Place{}) FillWithPaper(renderer, &area);
        else SDL_RenderCopy(renderer, texture, &area, &area);
    }
    now.Submit(renderer, first, Batches::end, part);
}
