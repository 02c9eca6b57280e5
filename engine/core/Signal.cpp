#include "engine/core/Signal.h"

#include "engine/core/Log.h"

void LogHandlerError(const char* where) {
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Error("{}: {}", where, error.what());
    } catch (...) {
        Log::Error("{}: unknown exception", where);
    }
}
