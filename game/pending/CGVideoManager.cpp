#include "game/guide/video/CGVideoManager.h"

bool CGVideoManager::ShouldShowCGVideo() const { return false; }

bool CGVideoManager::IsVideoPlaying() const { return false; }

void CGVideoManager::PlayVideo(Node&, std::function<void()> done) { if (done) done(); }
