#include "game/boot/ClientMgr.h"

int ClientMgr::CurrWorldId() const { return 1; }

int ClientMgr::WorldIdMax() const { return 1; }

int ClientMgr::CurrMapId() const { return 1; }

bool ClientMgr::IsInGameing() const { return false; }
