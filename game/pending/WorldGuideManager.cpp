/*
 * Reports that no guide is running and that each step is finished, so code that asks first skips
 * its tutorial.
 */
#include "game/guide/tutorial/WorldGuideManager.h"

bool WorldGuideManager::IsRunning() const { return false; }

bool WorldGuideManager::TryShowGuide(const WorldGuideData&) { return false; }

void WorldGuideManager::HideGuide() {}

bool WorldGuideManager::IsFinished(GuideStepEnum) const { return true; }

void WorldGuideManager::SaveStep(GuideStepEnum) {}

GuideStepEnum WorldGuideManager::CurrentStep() const { return {}; }
