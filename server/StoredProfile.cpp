#include "server/StoredProfile.h"

COLUMNS(StoredProfile, version, force, json)
