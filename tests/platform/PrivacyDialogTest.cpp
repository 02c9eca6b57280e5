#include "platform/PrivacyDialog.h"

#include "tests/Fixture.h"

struct PrivacyDialogTest : Fixture {};

TEST_F(PrivacyDialogTest, WithoutAWindowTheAnswerIsNo) {
    std::optional<bool> answer;
    PrivacyDialog::Instance().Show({}, [&](bool agreed) { answer = agreed; });
    EXPECT_FALSE(answer) << "the answer must not come within the call";
    Frames(2);
    EXPECT_EQ(answer, false);
}
