#pragma once

// For a device with little memory: from now on the pages of files are read at half their size, and look no smaller for it.
void HalvePages(bool value);
