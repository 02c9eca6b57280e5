/*
 * Turns packed pictures into sprites, and their files into textures. Atlas::Read builds the
 * sprites from JSON, on pages whose files are still unread. Page::Request queues the decoding on
 * the worker, which then posts a call of Texture to the main loop; that uploads the pixels and
 * drops the loader. Wait and Write decode in the calling thread instead if that hasn't happened
 * yet. Atlases keeps what was read under short names, with the callbacks that wait for an atlas
 * that isn't there.
 */
#include "engine/draw/Sprite.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/data/Assets.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Worker.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SolidParts.h"

#include <SDL.h>
#include <SDL_image.h>

#include <malloc.h>

#include <atomic>
#include <mutex>

static PerRun<uint32_t> changes;
static PerRun<bool> halved;

uint32_t Page::Changes() { return *changes; }
void HalvePages(bool value) { *halved = value; }

// Rounds up, so that an odd last pixel isn't lost: 5 pixels halved are 3. Halved, Make and Texture
// must agree on this size.
static int Shrunk(int length, int shrink) { return (length + shrink - 1) / shrink; }

// Makes each pixel from four. Transparent ones don't affect its colour.
static SDL_Surface* Halved(const SDL_Surface& from) {
    SDL_Surface* to = SDL_CreateRGBSurfaceWithFormat(0, Shrunk(from.w, 2), Shrunk(from.h, 2), 32, SDL_PIXELFORMAT_RGBA32);
    for (int y = 0; to && y < to->h; ++y) {
        for (int x = 0; x < to->w; ++x) {
            int sums[3]{}, alpha = 0;
            for (int corner = 0; corner < 4; ++corner) {
                // With an odd length the last row or column counts twice: in a picture 5 wide, x =
                // 2 asks for columns 4 and 5, and gets 4 both times.
                int row = std::min(2 * y + corner / 2, from.h - 1), column = std::min(2 * x + corner % 2, from.w - 1);
                const uint8_t* pixel = static_cast<const uint8_t*>(from.pixels) + row * from.pitch + column * 4;
                for (int i = 0; i < 3; ++i) sums[i] += pixel[i] * pixel[3];
                alpha += pixel[3];
            }
            uint8_t* pixel = static_cast<uint8_t*>(to->pixels) + y * to->pitch + x * 4;
            // The colours were weighted by alpha. One opaque pixel with red 200 beside three
            // transparent ones gives 200 * 255 / 255 = 200, with an alpha of 255 / 4 = 63; a plain
            // average would darken the edge to 50.
            for (int i = 0; i < 3; ++i) pixel[i] = static_cast<uint8_t>(alpha ? sums[i] / alpha : 0);
            pixel[3] = static_cast<uint8_t>(alpha / 4);
        }
    }
    return to;
}

// Read by the worker, or by the caller of Wait. It is sent to the device as it was read, without a copy.
struct Page::Loader {
    // Keeps the bytes alive that `file` points to, even if the page goes while the worker reads.
    std::shared_ptr<const Asset> asset;
    std::string_view file;
    // The worker and a caller of Wait may both get here. The second blocks until the first has
    // finished, and then finds the work done.
    std::once_flag once;
    // Set after surface and solid, so a thread that sees it true may use both.
    std::atomic<bool> done = false;
    bool requested = false;
    // Fixed when the page is made. A later HalvePages must not change it, or Texture would expect
    // another size than the worker made.
    const int shrink = *halved ? 2 : 1;
    SDL_Surface* surface = nullptr;
    std::unique_ptr<SolidParts> solid;

    ~Loader() {
        if (!surface) return;
        // More than 1 MB of pixels: 512 x 512 with 4 bytes each is exactly 1 << 20, and doesn't
        // count as large.
        bool large = surface->h * surface->pitch > 1 << 20;
        SDL_FreeSurface(surface);
        // Returns these megabytes to the system; glibc would keep them. Too slow for a figure's small pieces, many of which can come in
        // one frame.
        if (large) malloc_trim(0);
    }
    void Read() {
        std::call_once(once, [this] {
            Guarded("reading a picture", [this] { Decode(); });
            done = true;   // whatever happened: the loading screen waits for it
        });
    }
    void Decode() {
        surface = IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
        if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
            // If the conversion fails, surface becomes null and the first one is still freed; the
            // steps below are then skipped.
            SDL_Surface* other = std::exchange(surface, SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0));
            SDL_FreeSurface(other);
        }
        if (surface && shrink > 1) {
            SDL_Surface* whole = std::exchange(surface, Halved(*surface));
            SDL_FreeSurface(whole);
        }
        // Comes after the halving, since it must describe the pixels that are drawn. A halved
        // pixel has alpha 255 only if all four of its sources had it, and Cover takes fractions of
        // the page, so callers needn't know the resolution.
        if (surface) solid = std::make_unique<SolidParts>(static_cast<const uint8_t*>(surface->pixels), surface->w, surface->h, surface->pitch);
    }
};

// `pixels` is declared before width and height, so it is already filled when they are read from
// it.
Page::Page(Pixels given) : pixels(std::move(given)), width(pixels.width), height(pixels.height), changed(++*changes) {}

Page::Page(std::shared_ptr<const Asset> asset, std::string_view file)
    : loader(std::make_shared<Loader>()), width(1), height(1), changed(++*changes) {
    // The first thing in a PNG file is its size.
    auto number = [file](size_t at) {
        // The highest byte comes first: 0, 0, 4, 0 is 4 << 8 = 1024.
        int value = 0;
        for (size_t i = at; i < at + 4; ++i) value = value << 8 | static_cast<uint8_t>(file[i]);
        return value;
    };
    if (file.size() > 24) {
        // A larger picture is cut to 4096 here. Its surface then doesn't match in Texture, which
        // logs it and draws nothing.
        width = std::clamp(number(16), 1, 4096);
        height = std::clamp(number(20), 1, 4096);
    }
    IMG_Init(IMG_INIT_PNG);   // on this thread, since two threads must not do this at the same time
    loader->asset = std::move(asset);
    loader->file = file;
}

// The texture carries them, so that who draws it needs no page.
static void SetSolidParts(SDL_Texture* texture, std::unique_ptr<SolidParts> parts) {
    // SDL doesn't free user data, so the old parts are deleted here. Passing null removes them,
    // which must happen before the texture is destroyed.
    delete static_cast<SolidParts*>(SDL_GetTextureUserData(texture));
    SDL_SetTextureUserData(texture, parts.release());
}

Page::~Page() {
    if (!texture) return;
    SetSolidParts(texture, nullptr);
    SDL_DestroyTexture(texture);
}

// Without a window, only Screen::Picture draws, and that waits for the pages that it needs.
static bool HasWindow() { return Screen::Instance().HasWindow(); }

void Page::Request() {
    // The mark is set last, when the other conditions hold: a page that is asked for before there
    // is a window can still be requested later.
    if (!loader || !HasWindow() || std::exchange(loader->requested, true)) return;
    // Weak: the task may outlive the page, and would keep the picture in memory.
    auto read = [loader = std::weak_ptr(loader), page = weak_from_this()] {
        if (auto wanted = loader.lock()) wanted->Read();
        // To the device at once: a scene would stand still in its first frame if all its pages went there together.
        MainLoop::Instance().Post([page] {
            if (auto wanted = page.lock()) wanted->Texture();
        });
    };
    Worker::Instance().Add(read);
}

bool Page::Loading() const { return loader && loader->requested && !loader->done; }

// Also true if reading failed, since done is set then too, and without a window, where Request
// does nothing and the wait would not end.
bool Page::Ready() {
    Request();
    return !loader || loader->done || !HasWindow();
}

bool Page::Loaded() const { return !loader || loader->done; }

void Page::Wait() {
    // Only decodes, and needs no Request before it. The loader stays until Texture has made a
    // texture from its surface.
    if (loader) loader->Read();
}

void Page::SetSmooth(bool value) {
    smooth = value;
    // Without a texture the value is only kept, and Make applies it later.
    if (texture) SDL_SetTextureScaleMode(texture, smooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    changed = ++*changes;
}

SDL_Texture* Page::Make(const void* rows, int pitch) {
    // A halved page gets a smaller texture, while width and height stay those of the file. Sprites
    // refer to fractions of the page, so they don't change. Texture must call this before it drops
    // the loader, which knows the factor.
    int shrink = loader ? loader->shrink : 1;
    SDL_Texture* made = SDL_CreateTexture(Renderer::Get().renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                          Shrunk(width, shrink), Shrunk(height, shrink));
    if (!made) {
        Log::Error("Cannot make a texture of {} x {} pixels: {}", width, height, SDL_GetError());
        return nullptr;
    }
    SDL_SetTextureBlendMode(made, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(made, smooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    SDL_UpdateTexture(made, nullptr, rows, pitch);
    return made;
}

SDL_Texture* Page::Texture() {
    Request();
    if (loader && loader->done) {
        changed = ++*changes;
        const SDL_Surface* surface = loader->surface;
        // SDL_UpdateTexture reads as many rows and columns as the texture has, so a surface of
        // another size must not get there.
        bool fits = surface && surface->w == Shrunk(width, loader->shrink) && surface->h == Shrunk(height, loader->shrink);
        if (fits) texture = Make(surface->pixels, surface->pitch);
        else Log::Error("A page of atlas {} cannot be read", loader->asset->name);
        if (texture) SetSolidParts(texture, std::move(loader->solid));
        // Dropped after a failure too: the error is logged once, and the page stays without a
        // texture.
        loader = nullptr;
    } else if (!texture && !pixels.Empty()) {
        // Taken out of the page, since the device has them from now on. From here Write changes
        // the texture instead.
        Pixels given = std::exchange(pixels, {});
        texture = Make(given.rgba.data(), width * 4);
    }
    return texture;
}

void Page::Write(int x, int y, const Pixels& part) {
    changed = ++*changes;
    // The file must be read and uploaded first; otherwise its later upload would replace what is
    // written here.
    if (loader) {
        Wait();
        Texture();
    }
    if (texture) {
        SetSolidParts(texture, nullptr);   // they may not be solid any more
        SDL_Rect area{x, y, part.width, part.height};
        SDL_UpdateTexture(texture, &area, part.rgba.data(), part.width * 4);
        return;
    }
    // Nothing is left to change if the file couldn't be read or the texture couldn't be made.
    if (pixels.Empty()) return;
    for (int row = 0; row < part.height; ++row)
        std::copy_n(part.At(0, row), part.width * 4, pixels.At(x, y + row));
}

std::shared_ptr<Sprite> Sprite::Of(Pixels pixels, bool smooth) {
    auto sprite = std::make_shared<Sprite>();
    sprite->size = {static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
    sprite->area = {{0, 0}, {1, 1}};
    sprite->page = std::make_shared<Page>(std::move(pixels));
    sprite->page->SetSmooth(smooth);
    return sprite;
}

SpriteRef Sprite::Load(const std::string& path) {
    // Weak, so that a picture leaves memory with its last user. The next Load then reads it again.
    static PerRun<AssetCache<std::weak_ptr<const Sprite>>> known;
    auto* held = known->Find(path);
    if (SpriteRef sprite = held ? held->lock() : nullptr) return sprite;
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Image);
    std::string problem = "there is no such picture";
    // Such a picture is an atlas with one page. Only its first sprite is used; the atlas itself
    // goes at the end of this function, and the sprite keeps the page.
    auto alone = asset ? Atlas::Read(asset->Part("json"), {std::make_shared<Page>(asset, asset->Part("png"))}, &problem) : nullptr;
    if (!alone || alone->Sprites().empty()) {
        Log::Error("Picture {}: {}", path, problem);
        return nullptr;
    }
    SpriteRef sprite = alone->Sprites().front();
    sprite->page->Request();
    known->Keep(path, sprite);
    return sprite;
}

std::shared_ptr<Atlas> Atlas::Read(std::string_view text, const std::vector<std::shared_ptr<Page>>& pages, std::string* problem) {
    auto fail = [&](std::string what) {
        if (problem) *problem = std::move(what);
        return nullptr;
    };
    std::string fault;
    auto document = JsonDocument::Parse(text, &fault);
    if (!document) return fail(fault);
    float unit = static_cast<float>((*document)["unit"].Number(1));
    Json sprites = (*document)["sprites"];
    auto atlas = std::make_shared<Atlas>();
    for (size_t i = 0; i < sprites.Size(); ++i) {
        auto [name, row] = sprites.At(i);
        auto number = [row = row](int column, float otherwise = 0) { return static_cast<float>(row[column].Number(otherwise)); };
        // A missing or negative page number becomes a huge size_t, which the check of the page's
        // range below catches. One bad sprite makes the whole atlas fail.
        auto page = static_cast<size_t>(row[0].Int(-1));
        if (row.Size() < 5 || page >= pages.size() || unit <= 0) return fail("sprite \"" + std::string(name) + "\" has no place on a page");
        // The size from the file's header, even if the page is halved, because the JSON counts in
        // the file's pixels.
        Vec2 sheet{static_cast<float>(pages[page]->Width()), static_cast<float>(pages[page]->Height())};
        auto sprite = std::make_shared<Sprite>();
        sprite->name = name;
        sprite->page = pages[page];
        sprite->area = {{number(1) / sheet.x, number(2) / sheet.y}, {(number(1) + number(3)) / sheet.x, (number(2) + number(4)) / sheet.y}};
        sprite->margin = number(11);
        // The packed rectangle includes the margin. With unit 2, 60 x 40 pixels and a margin of 5
        // make 30 x 20 units, less 10 each way: 20 x 10.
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
    // The map and the list hold one reference each, and Used counts on these two. A repeated name
    // replaces what Find returns, while the list keeps both sprites.
    byName[sprite->name] = sprite;
    sprites.push_back(std::move(sprite));
}

bool Atlas::Used() const {
    return std::ranges::any_of(sprites, [](const SpriteRef& sprite) { return sprite.use_count() > 2; });   // two are the atlas's own
}

SpriteRef Atlas::Find(const std::string& name) const {
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

static std::string PackedPath(const std::string& name) {
    // "DressUI" becomes "SpriteAtlas/DressUI/DressUI", and "DressUI/Wardrobe" becomes
    // "SpriteAtlas/DressUI/Wardrobe".
    return "SpriteAtlas/" + (name.find('/') == name.npos ? name + "/" + name : name);
}

// Null if the content doesn't have it, or not yet, or if it can't be read.
static std::shared_ptr<Atlas> ReadPacked(const std::string& name) {
    std::string path = PackedPath(name);
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Atlas);
    if (!asset) return nullptr;
    std::vector<std::shared_ptr<Page>> pages;
    // The pages are the parts "0", "1" and so on, without a gap: the first empty one ends the
    // list.
    for (int i = 0;; ++i) {
        std::string_view file = asset->Part(std::to_string(i));
        if (file.empty()) break;
        pages.push_back(std::make_shared<Page>(asset, file));
    }
    std::string problem;
    auto atlas = Atlas::Read(asset->Part("json"), pages, &problem);
    if (!atlas) Log::Error("Atlas {}: {}", path, problem);
    return atlas;
}

Atlases::Atlases()
    : bundleReplaced(Assets::Instance().BundleReplaced.Add([this](const std::string& folder) {
          // Forgets the atlases from the replaced folder, so that the next request reads the new
          // content. Sprites in use keep their old pages. Entries with waiting callbacks stay, or
          // those would never be answered.
          std::erase_if(known, [&](auto& each) {
              return each.second.waiting.empty() && Assets::IsDirectlyIn(PackedPath(each.first), folder);
          });
      })) {}

// "DressUI/DressUI" is the long name of "DressUI".
static std::string ShortName(std::string_view name) {
    // All keys of `known` have this form, so that both names lead to the same entry.
    // "DressUI/Wardrobe" stays as it is, as its halves differ.
    size_t slash = name.find('/');
    return std::string(slash != name.npos && name.substr(0, slash) == name.substr(slash + 1) ? name.substr(0, slash) : name);
}

// For the log: names the first node that shows a picture, or one of an atlas.
static std::string WantedBy(const std::string& what) {
    // `what` is either a whole path such as "UICommon:coin" or just the atlas, "UICommon"; an
    // image that shows the coin matches both.
    for (Node* root : Scene::Instance().Roots())
        for (Image* image : root->GetAllBelow<Image>())
            if (const std::string& sprite = image->SpriteName(); sprite == what || ShortName(sprite.substr(0, sprite.find(':'))) == what)
                return " for " + image->Owner().Path();
    return "";
}

static void RequestAll(const Atlas& atlas) {
    for (const SpriteRef& sprite : atlas.Sprites())
        if (sprite->page) sprite->page->Request();
}

void Atlases::Load(const std::string& name) {
    Entry& entry = known[ShortName(name)];
    // If the atlas is there already, perhaps with only some pages read, the rest is requested now.
    // Otherwise Add sees the mark and requests them.
    if (!std::exchange(entry.whole, true) && entry.atlas) RequestAll(*entry.atlas);
    Request(ShortName(name));
}

void Atlases::Request(const std::string& name) {
    // An entry without an atlas is no final answer: the content is searched again on each call, so
    // an atlas that arrives later is found.
    if (known[name].atlas) return;
    std::shared_ptr<Atlas> atlas = ReadPacked(name);
    Entry& entry = known[name];
    entry.packed = true;
    if (atlas || !entry.waiting.empty()) Add(name, std::move(atlas));   // Load may ask for an atlas that doesn't exist
}

bool Atlases::Ready() const {
    // Pages that nobody requested don't count, and neither do those that failed.
    auto loading = [](const SpriteRef& sprite) { return sprite->page && sprite->page->Loading(); };
    for (auto& [name, entry] : known)
        if (entry.atlas && std::ranges::any_of(entry.atlas->Sprites(), loading)) return false;
    return true;
}

void Atlases::Wait() {
    for (auto& [name, entry] : known) {
        if (!entry.atlas) continue;
        for (const SpriteRef& sprite : entry.atlas->Sprites())
            if (sprite->page && sprite->page->Loading()) sprite->page->Wait();
    }
}

void Atlases::ForgetUnused() {
    // Entries without an atlas stay, since callbacks may wait in them.
    auto unused = [](auto& each) { return each.second.packed && each.second.atlas && !each.second.atlas->Used(); };
    // Hundreds of small pages leave holes that glibc would keep: up to 80 MB after the dress shop.
    if (std::erase_if(known, unused)) malloc_trim(0);
}

void Atlases::Add(const std::string& name, std::shared_ptr<Atlas> atlas) {
    Entry& entry = known[ShortName(name)];
    entry.atlas = std::move(atlas);
    // The waiting callbacks are kept here, and are answered when a later call brings the atlas.
    if (!entry.atlas) {
        if (entry.missed.insert("").second) Log::Error("There is no atlas \"{}\"{}", name, WantedBy(name));
        return;
    }
    if (entry.whole) RequestAll(*entry.atlas);
    // The atlas must be set before this, because the answers use it unchecked. The list is emptied
    // first, so that a callback that leads back here can't have the others called twice.
    for (auto& answer : std::exchange(entry.waiting, {})) answer();
}

void Atlases::Find(const std::string& path, std::function<void(SpriteRef)> found) {
    size_t colon = path.find(':');
    if (colon == path.npos) {
        if (!path.empty()) Log::Error("\"{}\" is not a sprite: write atlas:sprite", path);
        return found(nullptr);
    }
    std::string name = ShortName(path.substr(0, colon));
    // Runs only when the entry has an atlas: at once below, or from Add. With "UICommon:coin" the
    // colon is at 8, and the sprite's name starts at 9.
    auto answer = [this, name, colon, path, found = std::move(found)] {
        Entry& entry = known[name];
        SpriteRef sprite = entry.atlas->Find(path.substr(colon + 1));
        if (!sprite && entry.missed.insert(path).second) Log::Error("There is no picture \"{}\"{}", path, WantedBy(path));
        // In an atlas that isn't needed whole, this is what gets a page read: the first use of a
        // sprite on it.
        if (sprite && sprite->page) sprite->page->Request();
        found(sprite);
    };
    if (known[name].atlas) return answer();
    // Queued before the request, which may answer it at once through Add, and which reports a
    // missing atlas only if something waits for it.
    known[name].waiting.push_back(std::move(answer));
    Request(name);
}
