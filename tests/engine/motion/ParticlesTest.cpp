/*
 * Counts the particles of an emitter through its burst, its stream, its dying out and a restart by
 * reactivating its node.
 */
#include "engine/motion/Particles.h"

#include "tests/Fixture.h"

namespace {

struct ParticlesTest : Fixture {};

TEST_F(ParticlesTest, BurstStreamAndRestart) {
    FromXml(R"(<canvas name="C"><particles name="P" burst="10" rate="20" time="0.5" life="0.3" speed="100" direction="0" spread="0" gravity="100"/></canvas>)");
    Node& node = At("C/P");
    Particles& particles = *node.Get<Particles>();
    EXPECT_EQ(particles.Count(), 10);
    Frames(2, 0.1f);
    // The burst of 10 still lives, and 20 per second for 0.2 s add about 4. The oldest have flown
    // 100 * 0.2 = 20 to the right.
    EXPECT_NEAR(particles.Count(), 14, 1);
    EXPECT_NEAR(particles.Bounds().high.x, 20, 0.01);
    EXPECT_LT(particles.Bounds().low.y, 0);
    Frames(10, 0.1f);
    EXPECT_EQ(particles.Count(), 0);
    particles.Emit(3);
    EXPECT_EQ(particles.Count(), 3);
    node.SetActive(false);
    node.SetActive(true);
    EXPECT_EQ(particles.Count(), 10);
}

}  // namespace
