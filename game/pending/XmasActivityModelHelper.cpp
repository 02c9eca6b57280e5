/*
 * Entering, preloading and creating the scene all return at once and load nothing.
 */
#include "game/activity/XmasActivityModelHelper.h"

void XmasActivityModelHelper::EnterBellActivityScene(bool) {}

void XmasActivityModelHelper::PreloadBellActivitySceneResources() {}

void XmasActivityModelHelper::CreateBellActivityScene() {}
