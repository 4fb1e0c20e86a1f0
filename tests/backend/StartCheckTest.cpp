#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/slots/Machine.h"
#include "engine/assets/CookedContent.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Server {
namespace {

namespace Elsewhere {
struct SlotSession {};
}

class StartCheckTest : public EngineTest {
protected:
    // Returns the error that keeps the backend from starting, or "none". The argument is something that registers itself with the backend
    // for as long as it exists, such as a command.
    static std::string Obstacle(const auto&) {
        try {
            BackendCore({.cookedFolder = CookedContent::Folder()});
        } catch (const std::exception& failure) {
            return failure.what();
        }
        return "none";
    }
};

TEST_F(StartCheckTest, ADoubledNameOrAMisspeltTitleStopsTheStart) {
    using testing::HasSubstr;
    EXPECT_THAT(Obstacle(DocumentClass(typeid(Elsewhere::SlotSession))), HasSubstr("documents have the name SlotSession"));
    EXPECT_THAT(Obstacle(ServiceMethod(
                    "slotsService/spinV2", +[](Call&) { return JsonValue(); })),
                HasSubstr("slotsService/spinV2"));
    EXPECT_THAT(Obstacle(DevCommand("give up", nullptr)), HasSubstr("commands have the name give"));
    EXPECT_THAT(Obstacle(MachineHooks("MoonLmap", {})), HasSubstr("MoonLmap"));
    EXPECT_EQ(Obstacle(MachineHooks("classic", {})), "none");
}

}
}
