#include "framework/ui/debugging/BaseDebugLogViewer.h"

#include "engine/platform/Device.h"
#include "engine/scene/Template.h"
#include "tests/support/Play.h"
#include "tests/support/UITest.h"

namespace Com::Velquor::Pelmont {
namespace {

struct BaseDebugLogViewerTest : UITest {
    void Open(List<BaseLogEntry> entries) {
        Template::Load("DebugLogViewer")
            ->Instantiate<BaseDebugLogViewer>(Instantiate(R"({ "base": "screen" })"))
            ->OpenLog("Errors", entries);
        StepSeconds(1);
    }
};

TEST_F(BaseDebugLogViewerTest, ItOpensOnTheNewestEntryPagesAroundAndMailsAll) {
    Open({{.Content = "one"}, {.Content = "two&more"}, {.Content = "three"}});
    Play("expect entriesCountText #3/3 \n tap nextEntryButton \n expect entriesCountText #1/3 \n"
         "tap previousEntryButton \n tap previousEntryButton \n expect entriesCountText #2/3 \n tap emailButton");
    ASSERT_EQ(Device::OpenedAddresses().Count(), 1);
    EXPECT_THAT(Device::OpenedAddresses()[0],
                testing::ContainsRegex("^mailto:[^?]+\\?subject=Errors[^&]*&body=[^&]*one[^&]*two%26more[^&]*three"));
}

TEST_F(BaseDebugLogViewerTest, AnEmptyLogIsNeitherPagedNorMailed) {
    Open({});
    Play("tap nextEntryButton \n expect entriesCountText N/A \n tap emailButton \n tap closeButton \n wait gone DebugLogViewer");
    EXPECT_TRUE(WasLogged("Current log is empty."));
    EXPECT_TRUE(Device::OpenedAddresses().IsEmpty());
}

}
}
