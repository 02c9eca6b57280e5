/*
 * Shares nothing and sends no invite; the calls return with no effect.
 */
#include "game/social/ShareModel.h"

void ShareModel::ShareRestaurant(int) {}

void ShareModel::MessagerInvite() {}
