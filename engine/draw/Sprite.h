// Sprites, and the atlases with the pages that they are on.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"
#include "engine/draw/Pixels.h"

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>

struct Asset;
struct SDL_Texture;

// One texture. It is sent to the graphics device when it has been read, or is first drawn.
class Page : public std::enable_shared_from_this<Page> {
public:
    explicit Page(Pixels pixels);
    // From a PNG file in an asset. Its size is known at once; the worker reads the rest when the page is needed, and until then
    // nothing is drawn.
    Page(std::shared_ptr<const Asset> asset, std::string_view file);
    ~Page();
    Page(const Page&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }
    void SetSmooth(bool value);                     // false: pixels aren't blended when it is enlarged
    void Write(int x, int y, const Pixels& part);   // changes a part of it
    void Request();                                 // has it read, since it will be needed soon
    bool Loading() const;                           // requested, and not read yet
    bool Ready();                                   // whether it can be drawn; if not, has it read
    bool Loaded() const;                            // whether nothing is left to read
    void Wait();                                    // reads it now if necessary, on any thread
    SDL_Texture* Texture();                         // null if it hasn't been read yet, or can't be

    // Changes() rises whenever any page is made or changed: what was drawn may then be stale. LastChange() is its value when this
    // page changed.
    static uint32_t Changes();
    uint32_t LastChange() const { return changed; }

private:
    struct Loader;
    SDL_Texture* Make(const void* rows, int pitch);

    Pixels pixels;                                  // until the device has them
    std::shared_ptr<Loader> loader;                 // while the worker reads them
    int width, height;
    bool smooth = true;
    uint32_t changed = 0;
    SDL_Texture* texture = nullptr;
};

// For devices with little memory: from now on, pages from files are read at half their resolution, and drawn as large as before.
void HalvePages(bool value);

struct Sprite {
    std::string name;
    std::shared_ptr<Page> page;
    Rect area;                                      // 0 to 1 on the page; low is the picture's upper left corner
    Vec2 size;                                      // in canvas units
    Vec2 pivot{0.5f, 0.5f};                         // fractions of its size, from the lower left
    float left = 0, bottom = 0, right = 0, top = 0; // the edges that keep their size when it is stretched, in units
    float margin = 0;                               // units on each side, outside size and edges, for a shadow

    // Makes a sprite of a whole picture, with one unit for each pixel.
    static std::shared_ptr<Sprite> Of(Pixels pixels, bool smooth = true);
    // Loads one that was packed separately: "Skins/doll/hat_cap". The worker reads it, and all users share it. Null if there is
    // none, which is logged.
    static std::shared_ptr<const Sprite> Load(const std::string& path);
};

using SpriteRef = std::shared_ptr<const Sprite>;

// The sprites of one file: {"unit":2,"sprites":{"coin":[page,x,y,w,h],"panel":[page,x,y,w,h,pivotX,pivotY,left,bottom,right,top,margin]}}
// with "unit" = pixels per canvas unit, x and y from the upper left in pixels, edges and margin in units; and its pages.
class Atlas {
public:
    static std::shared_ptr<Atlas> Read(std::string_view json, const std::vector<std::shared_ptr<Page>>& pages, std::string* problem = nullptr);
    SpriteRef Find(const std::string& name) const;   // exact name; null if there is none
    const std::vector<SpriteRef>& Sprites() const { return sprites; }
    void Add(SpriteRef sprite);
    bool Used() const;                               // whether any of its sprites is in use

private:
    std::vector<SpriteRef> sprites;
    std::unordered_map<std::string, SpriteRef> byName;
};

// Finds sprites by atlas and name. If the content doesn't have an atlas yet, callers get its sprites once it is asked for again and
// is there.
class Atlases : public Service<Atlases> {
public:
    Atlases();
    void Add(const std::string& name, std::shared_ptr<Atlas> atlas);
    void Load(const std::string& name);                // before its first use, with all its pages; does nothing if there is none
    bool Ready() const;                                // whether all pages that were requested have been read
    void Wait();                                       // until Ready
    void ForgetUnused();                              // those without a sprite in use; they are loaded again when needed

    // `path` is "UICommon:coin"; the atlas UICommon is content/Export/SpriteAtlas/UICommon/UICommon.atlas, and DressUI/Wardrobe is
    // SpriteAtlas/DressUI/Wardrobe.atlas. Calls `found` now or once the atlas is there; with null for a missing sprite, logged once.
    void Find(const std::string& path, std::function<void(SpriteRef)> found);

private:
    struct Entry {
        std::shared_ptr<Atlas> atlas;
        bool whole = false;                           // all its pages are needed; else only those with a sprite in use
        bool packed = false;                          // it was loaded from the content, and can be loaded again
        std::vector<std::function<void()>> waiting;
        std::set<std::string> missed;                 // sprites that it lacks, already logged
    };
    void Request(const std::string& name);

    std::unordered_map<std::string, Entry> known;
    Subscription bundleReplaced;
};
