/*
 * Requests the id and stores the answer if this object still exists.
 */
#include "game/core/SystemInformation.h"

#include "platform/AdvertisingId.h"

void SystemInformation::Created() {
    AdvertisingId::Instance().Request([self = Ref(this)](const std::string& id) {
        if (self) self->ADID = id;
    });
}
