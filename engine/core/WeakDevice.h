#pragma once

// Slow, or short of memory, as far as it tells: what it does not tell is 0 (Device.h).
bool IsWeakDevice();
