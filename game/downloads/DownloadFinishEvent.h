#pragma once

// Raised one second after the last download has finished. What was waiting for the files may appear now.
struct DownloadFinishEvent {};
