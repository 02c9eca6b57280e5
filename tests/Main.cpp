#include <gmock/gmock.h>

int main(int count, char** arguments) {
    for (const char* name : {"LANG", "LANGUAGE"}) setenv(name, "C", 1);   // on every machine the game speaks English here
    testing::InitGoogleMock(&count, arguments);
    return RUN_ALL_TESTS();
}
