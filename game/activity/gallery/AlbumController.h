// One album: its photos in the order of their story, and gaps for those that are missing. It lies over the window that opened it.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/AlbumView.h"

class GalleryActivityModel;
enum class GalleryActivityEntry;

class AlbumController : public WindowOf<AlbumView> {
public:
    static AlbumController* Open(const GalleryActivityModel& album, GalleryActivityEntry entry);

private:
    void Show(const GalleryActivityModel& album, GalleryActivityEntry entry);
};
