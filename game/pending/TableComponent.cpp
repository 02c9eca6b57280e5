/*
 * Puts no gold on the table, so collecting it has no effect.
 */
#include "game/level/voziver/TableComponent.h"

void TableComponent::SetGlod(int, int) {}

void TableComponent::CollectGold() {}

void TableComponent::OnCollectGold() {}
