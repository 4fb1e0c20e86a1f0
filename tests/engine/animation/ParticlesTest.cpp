/*
 * Checks how many particles an emitter holds, when it ends and where its particles are drawn. Make
 * creates an emitter from a few template fields, and the tests then step time and read the count
 * or the drawn position.
 */
#include "engine/animation/Particles.h"
#include "engine/render/DrawList.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

struct ParticlesTest : EngineTest {
    void Make(const std::string& fields) { particles = Instantiate(R"({"Particles": {)" + fields + "}}")->Get<Particles>(); }

    // The middle of the first particle, in pixels.
    Vec2 DrawnCenter() {
        // The origin lies in the middle of a large canvas, so that places on either side of zero
        // are inside it. It is subtracted again at the end. At least one particle must live, or
        // there is no quad to read.
        DrawList list;
        list.Begin(4000, 4000, {.origin = {2000, 2000}});
        list.BeginGraphic(particles->OwnerSceneObject().LocalToCanvas(), nullptr, Color::White(), false);
        particles->Draw(list);
        list.End();
        // Corners 0 and 2 are opposite, so their mean is the middle.
        const auto& corners = list.Batches()[0].quads[0];
        return Vec2{corners[0].x + corners[2].x, corners[0].y + corners[2].y} / 2 - Vec2{2000, 2000};
    }

    Ref<Particles> particles;
};

TEST_F(ParticlesTest, AOneShotEmitsItsShareAndRemovesItself) {
    Make(R"("burst": 5, "rate": 10.5, "duration": 1, "life": 2, "removeWhenDone": true)");
    EXPECT_EQ(particles->ParticleCount(), 5);
    // The burst gives 5 and one second of emission 10 whole particles of the 10.5. None is 2
    // seconds old yet, so all 15 are there.
    StepSeconds(1.5);
    EXPECT_EQ(particles->ParticleCount(), 15);
    StepSeconds(1);
    EXPECT_TRUE(particles);
    // At 3.1 seconds even a particle emitted at the end of the first second has outlived its 2
    // seconds.
    StepSeconds(0.6);
    EXPECT_FALSE(particles);
}

TEST_F(ParticlesTest, TheCountReachesZeroHoweverItIsEnded) {
    Make(R"("rate": 300, "life": 1, "limit": 50)");
    StepSeconds(0.5);
    // 300 * 0.5 would be 150, but the limit holds.
    EXPECT_EQ(particles->ParticleCount(), 50);
    particles->SetEmission(false);
    StepSeconds(1.1);
    EXPECT_EQ(particles->ParticleCount(), 0);
    particles->SetEmission(true);
    Step();
    particles->Stop();
    // Stopping ends the emission, but it counts as playing until the last particle is gone.
    EXPECT_TRUE(particles->IsPlaying());
    StepSeconds(1.1);
    EXPECT_FALSE(particles->IsPlaying());
    particles->Emit(7);
    particles->OwnerSceneObject().SetActive(false);
    particles->Emit(7);
    EXPECT_EQ(particles->ParticleCount(), 0);
}

TEST_F(ParticlesTest, TrailsStayBehindWhenItFollowsAnObject) {
    for (const bool trails : {false, true}) {
        Make(std::string(R"("burst": 1, "life": 5, "speed": 100, "angle": 90, "trails": )") + (trails ? "true" : "false"));
        const auto leader = SceneObject::Create("leader");
        particles->Follow(leader);
        leader->SetLocalPosition({300, 0});
        StepSeconds(1);
        // One second at 100 upwards gives y = 100. Only without trails does the particle also move
        // the leader's 300.
        EXPECT_NEAR((DrawnCenter() - Vec2{trails ? 0.0f : 300, 100}).Length(), 0, 0.01);
    }
}

}
}
