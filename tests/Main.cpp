#include <gmock/gmock.h>

int main(int count, char** arguments) {
    for (const char* name : {"LANG", "LANGUAGE"}) setenv(name, "C", 1);   // so that the game speaks English on every machine
    testing::InitGoogleMock(&count, arguments);
    return RUN_ALL_TESTS();
}
