// One album: its photos in the order of their story, and gaps for those that are missing. It lies over the window that opened it.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/AlbumCardView.h"
#include "views/AlbumView.h"

#include <functional>

class GalleryActivityModel;
struct GalleryActivityCardConfig;

// Fills a page with the album's photos, four in a row, or three if there are up to six. `each` does the rest for a photo.
void ShowPhotos(Node& page, const GalleryActivityModel& album,
                const std::function<void(AlbumCardView& cell, const GalleryActivityCardConfig& photo)>& each);

class AlbumController : public WindowOf<AlbumView> {
public:
    static AlbumController* Open(const GalleryActivityModel& album);

private:
    void Show(const GalleryActivityModel& album);
    void OnCloseWindow(bool) override;
};
