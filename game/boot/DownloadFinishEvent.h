#pragma once

// Downloads have ended, the last one a second ago: what was waiting for them may show itself now.
struct DownloadFinishEvent {};
