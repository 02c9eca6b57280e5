/*
 * InitConfigs loads no stories and leaves the model unchanged.
 */
#include "game/guide/story/StoryModel.h"

void StoryModel::InitConfigs() {}
