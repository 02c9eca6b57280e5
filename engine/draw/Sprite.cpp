#include "engine/draw/Sprite.h"

#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/data/Assets.h"
#include "engine/data/Json.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Image.h"

#include <SDL.h>

Page::Page(Pixels given) : pixels(std::move(given)), width(pixels.width), height(pixels.height) {}

Page::~Page() { Unload(); }

void Page::Unload() {
    if (texture) SDL_DestroyTexture(texture);
    texture = nullptr;
    pixels = {};
}

SDL_Texture* Page::Texture() {
    if (texture || pixels.Empty()) return texture;
    texture = SDL_CreateTexture(Renderer::Get().renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!texture) {
        Log::Error("A page of {} x {} does not fit the graphics device: {}", width, height, SDL_GetError());
        pixels = {};
        return nullptr;
    }
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    SDL_UpdateTexture(texture, nullptr, pixels.rgba.data(), width * 4);
    pixels = {};
    return texture;
}

void Page::Write(int x, int y, const Pixels& part) {
    if (texture) {
        SDL_Rect area{x, y, part.width, part.height};
        SDL_UpdateTexture(texture, &area, part.rgba.data(), part.width * 4);
        return;
    }
    if (pixels.Empty()) return;
    for (int row = 0; row < part.height; ++row)
        std::copy_n(part.At(0, row), part.width * 4, pixels.At(x, y + row));
}

std::shared_ptr<Atlas> Atlas::Read(std::string_view text, std::vector<Pixels> pictures, std::string* problem) {
    auto fail = [&](std::string what) {
        if (problem) *problem = std::move(what);
        return nullptr;
    };
    std::string fault;
    auto document = JsonDocument::Parse(text, &fault);
    if (!document) return fail(fault);
    std::vector<std::shared_ptr<Page>> pages;
    for (Pixels& picture : pictures) pages.push_back(std::make_shared<Page>(std::move(picture)));
    float unit = static_cast<float>((*document)["unit"].Number(1));
    Json sprites = (*document)["sprites"];
    auto atlas = std::make_shared<Atlas>();
    for (size_t i = 0; i < sprites.Size(); ++i) {
        auto [name, row] = sprites.At(i);
        auto number = [row = row](int column, float otherwise = 0) { return static_cast<float>(row[column].Number(otherwise)); };
        auto page = static_cast<size_t>(row[0].Int(-1));
        if (row.Size() < 5 || page >= pages.size() || unit <= 0) return fail("sprite \"" + std::string(name) + "\" has no place on a page");
        Vec2 sheet{static_cast<float>(pages[page]->Width()), static_cast<float>(pages[page]->Height())};
        auto sprite = std::make_shared<Sprite>();
        sprite->name = name;
        sprite->page = pages[page];
        sprite->area = {{number(1) / sheet.x, number(2) / sheet.y}, {(number(1) + number(3)) / sheet.x, (number(2) + number(4)) / sheet.y}};
        sprite->margin = number(11);
        sprite->size = Vec2{number(3), number(4)} / unit - Vec2{sprite->margin, sprite->margin} * 2;
        sprite->pivot = {number(5, 0.5f), number(6, 0.5f)};
        sprite->left = number(7);
        sprite->bottom = number(8);
        sprite->right = number(9);
        sprite->top = number(10);
        atlas->Add(std::move(sprite));
    }
    return atlas;
}

void Atlas::Add(SpriteRef sprite) {
    byName[sprite->name] = sprite;
    sprites.push_back(std::move(sprite));
}

SpriteRef Atlas::Find(const std::string& name) const {
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

static void LoadPacked(const std::string& name, const Atlases::Answer& answer) {
    std::string path = "SpriteAtlas/" + (name.find('/') == name.npos ? name + "/" + name : name);
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Atlas);
    if (!asset) return answer(nullptr);
    std::vector<Pixels> pages;
    for (int i = 0;; ++i) {
        std::string_view file = asset->Part(std::to_string(i));
        if (file.empty()) break;
        pages.push_back(Pixels::Decode(file).value_or(Pixels(1, 1)));
    }
    std::string problem;
    auto atlas = Atlas::Read(asset->Part("json"), std::move(pages), &problem);
    if (!atlas) Log::Error("Atlas {}: {}", path, problem);
    answer(atlas);
}

Atlases::Atlases() : source(LoadPacked) {}

// "DressUI/DressUI" is the long name of "DressUI".
static std::string ShortName(std::string_view name) {
    size_t slash = name.find('/');
    return std::string(slash != name.npos && name.substr(0, slash) == name.substr(slash + 1) ? name.substr(0, slash) : name);
}

// For the log: where a picture or an atlas is wanted first.
static std::string WantedBy(const std::string& what) {
    for (Node* root : Scene::Instance().Roots())
        for (Image* image : root->GetAllBelow<Image>())
            if (const std::string& sprite = image->SpriteName(); sprite == what || ShortName(sprite.substr(0, sprite.find(':'))) == what)
                return " for " + image->Owner().Path();
    return "";
}

void Atlases::Forget(const std::string& name) { known.erase(ShortName(name)); }

void Atlases::Add(const std::string& name, std::shared_ptr<Atlas> atlas) {
    Entry& entry = known[ShortName(name)];
    entry.asked = false;
    entry.atlas = std::move(atlas);
    if (!entry.atlas) {
        if (entry.missed.insert("").second) Log::Error("There is no atlas \"{}\"{}", name, WantedBy(name));
        return;
    }
    for (auto& answer : std::exchange(entry.waiting, {})) answer();
}

SpriteRef Atlases::FindNow(const std::string& path) {
    auto sprite = std::make_shared<SpriteRef>();   // a later answer finds nobody who reads it
    Find(path, [sprite](SpriteRef found) { *sprite = std::move(found); });
    return *sprite;
}

void Atlases::Find(const std::string& path, std::function<void(SpriteRef)> found) {
    size_t colon = path.find(':');
    if (colon == path.npos) {
        if (!path.empty()) Log::Error("\"{}\" names no sprite: write atlas:sprite", path);
        return found(nullptr);
    }
    std::string name = ShortName(path.substr(0, colon));
    auto answer = [this, name, colon, path, found = std::move(found)] {
        Entry& entry = known[name];
        SpriteRef sprite = entry.atlas->Find(path.substr(colon + 1));
        if (!sprite && entry.missed.insert(path).second) Log::Error("There is no picture \"{}\"{}", path, WantedBy(path));
        found(sprite);
    };
    if (known[name].atlas) return answer();
    known[name].waiting.push_back(std::move(answer));
    if (std::exchange(known[name].asked, true)) return;
    source(name, [name](std::shared_ptr<Atlas> atlas) { Atlases::Instance().Add(name, std::move(atlas)); });
}
