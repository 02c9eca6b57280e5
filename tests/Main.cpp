#include <gmock/gmock.h>

#include <csignal>

// At each save the game waits until the disk has it. Tests need not outlive a power cut, and spent up to half of their time on this.
extern "C" int fsync(int) { return 0; }

int main(int count, char** arguments) {
    for (const char* name : {"LANG", "LANGUAGE"}) setenv(name, "C", 1);   // so that the game speaks English on every machine
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);                             // so that Ctrl+C stops the tests, also while they take pictures
    std::signal(SIGPIPE, SIG_IGN);                                        // a server may refuse a request that is still being sent
    testing::InitGoogleMock(&count, arguments);
    return RUN_ALL_TESTS();
}
