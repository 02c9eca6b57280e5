// The window of one album: its photos in the order of their story, those that are missing as gaps.
#pragma once

class GalleryActivityModel;
enum class GalleryActivityEntry;

class AlbumController {
public:
    static bool Stands();                            // the game has this window
    static void Open(const GalleryActivityModel& album, GalleryActivityEntry entry);
};
