// Seconds that go on also while the game stands still or the machine sleeps, and that nobody can set: for what others than this device
// have told the time of. Where a test has set the clock, they go with its frames.
#pragma once

double Uptime();
