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
    // `fromSeason`: over the window of the season that sells its photos. Analytics counts the way back as a visit there.
    static AlbumController* Open(const GalleryActivityModel& album, bool fromSeason = false);

private:
    void Show(const GalleryActivityModel& album, bool fromSeason);
    void OnCloseWindow(bool) override;
};
