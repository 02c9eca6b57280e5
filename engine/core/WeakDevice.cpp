#include "engine/core/WeakDevice.h"

#include "engine/core/Device.h"

bool IsWeakDevice() {
    const Device& device = Device::Instance();
    return (device.frequency != 0 && device.frequency < 1250) || (device.memory != 0 && device.memory < 1200);
}
