/*
 * Create ignores the node it is given and returns null, so a caller gets no controller.
 */
#include "game/activity/challenge/win_streak/WinStreakStartUiScheduleController.h"

WinStreakStartUiScheduleController* WinStreakStartUiScheduleController::Create(Node&) { return nullptr; }
