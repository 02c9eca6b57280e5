// Pictures as they lie on the pages of atlases.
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

// One texture. It reaches the graphics device when it is first drawn.
class Page {
public:
    explicit Page(Pixels pixels);
    // A PNG file in an asset. Its size is known at once; the worker reads the rest when it is asked for, and until then the page
    // shows nothing.
    Page(std::shared_ptr<const Asset> asset, std::string_view file);
    ~Page();
    Page(const Page&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }
    void SetSmooth(bool value);                     // false: the nearest pixel is shown, also when it is enlarged
    void Write(int x, int y, const Pixels& part);   // changes a part of it
    void Ask();                                     // it will be needed soon
    bool Awaited() const;                           // asked for, and not read yet
    bool Ready();                                   // the worker has read it, or begins now
    bool Read() const;                              // there is nothing left to read
    void Wait();                                    // until then; any thread may
    SDL_Texture* Texture();                         // null when it is not there yet

    // Rises whenever a page is made or looks different: what was drawn before may be stale. What it was at this page's last change.
    static uint32_t Changes();
    uint32_t Changed() const { return changed; }

private:
    struct Late;
    SDL_Texture* Make(const void* rows, int pitch);

    Pixels pixels;                                  // until the device has them
    std::shared_ptr<Late> late;                     // while the worker reads them
    int width, height;
    bool smooth = true;
    uint32_t changed = 0;
    SDL_Texture* texture = nullptr;
};

// For a device with little memory: from now on the pages of files are read at half their size, and look no smaller for it.
void HalvePages(bool value);

struct Sprite {
    std::string name;
    std::shared_ptr<Page> page;
    Rect area;                                      // 0 to 1 on the page; low is the picture's upper left corner
    Vec2 size;                                      // in canvas units
    Vec2 pivot{0.5f, 0.5f};                         // of its size, from the lower left
    float left = 0, bottom = 0, right = 0, top = 0; // the edges that keep their size when it is stretched, in units
    float margin = 0;                               // units on each side, for a shadow, that lie outside size and edges

    // A whole picture that came as a file or was made at run time, one unit a pixel.
    static std::shared_ptr<Sprite> Of(Pixels pixels, bool smooth = true);
    // One that was packed alone: "Skins/doll/hat_cap". The worker reads it, and all who show it share it. None, and a log line,
    // when there is none.
    static std::shared_ptr<const Sprite> Load(const std::string& path);
};

using SpriteRef = std::shared_ptr<const Sprite>;

// The sprites of one file: {"unit":2,"sprites":{"coin":[page,x,y,w,h],"panel":[page,x,y,w,h,pivotX,pivotY,left,bottom,right,top,margin]}}
// with "unit" = pixels per canvas unit, x and y from the upper left in pixels, edges and margin in units; and its pages.
class Atlas {
public:
    static std::shared_ptr<Atlas> Read(std::string_view json, const std::vector<std::shared_ptr<Page>>& pages, std::string* problem = nullptr);
    SpriteRef Find(const std::string& name) const;   // exact name; none when absent
    const std::vector<SpriteRef>& Sprites() const { return sprites; }
    void Add(SpriteRef sprite);
    bool Used() const;                               // whether anybody holds one of them

private:
    std::vector<SpriteRef> sprites;
    std::unordered_map<std::string, SpriteRef> byName;
};

// Pictures are named by atlas and sprite and bound late: who wants one of an atlas that the content does not have yet, gets it as soon
// as somebody asks for that atlas again and it is there.
class Atlases : public Service<Atlases> {
public:
    Atlases();
    void Add(const std::string& name, std::shared_ptr<Atlas> atlas);
    void Load(const std::string& name);                // ahead of its first use, with all its pages; nothing happens when there is none
    bool Ready() const;                                // all pages that were asked for have been read
    void Wait();                                       // until then
    void ForgetUnused();                              // those of which nobody holds a picture; they come again when wanted

    // `path` is "UICommon:coin"; the atlas UICommon is content/Export/SpriteAtlas/UICommon/UICommon.atlas, and DressUI/Wardrobe is
    // SpriteAtlas/DressUI/Wardrobe.atlas. Calls `found` now or when the atlas has come; a missing sprite is none and logged once.
    void Find(const std::string& path, std::function<void(SpriteRef)> found);

private:
    struct Entry {
        std::shared_ptr<Atlas> atlas;
        bool whole = false;                           // all its pages are wanted; else those of which a picture is
        bool packed = false;                          // it came from the content, and can come again
        std::vector<std::function<void()>> waiting;
        std::set<std::string> missed;                 // sprites that it lacks, already logged
    };
    void Ask(const std::string& name);

    std::unordered_map<std::string, Entry> known;
    Subscription renewed;
};
