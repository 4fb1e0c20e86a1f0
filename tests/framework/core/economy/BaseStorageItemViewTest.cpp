#include "framework/core/economy/BaseStorageItemView.h"
#include "engine/render/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "tests/support/UITest.h"

namespace Com::Velquor::Pelmont {
namespace {

class BaseStorageItemViewTest : public UITest {
public:
    Ref<SceneObject> tile = Instantiate(R"({"component": "BaseStorageItemView",
        "children": {"itemAmountText": {"Label": {}}, "itemImage": {"Image": {}}, "itemButton": {"Button": {}}}})");
    Ref<BaseStorageItemView> view = tile->Get<BaseStorageItemView>();
    Ref<Label> label = tile->GetInChildren<Label>();
    Ptr<BaseStorageItem> ore = Create<BaseStorageItem>("Ore", 1'234'567, "gem");
};

TEST_F(BaseStorageItemViewTest, WritesTheAmountAsAsked) {
    AddRows(R"({"EconomyItems": [{"Id": "Ore", "Title": "OreTitle"}]})");
    SetText("OreTitle", "ore");
    SetText("Claim", "+{0} {1}");
    const std::pair<StorageItemViewOptions, const char*> cases[] = {
        {{}, "1,234,567"},
        {{.addCommas = false}, "1234567"},
        {{.addCommas = false, .shortNumbers = true, .amountTextKey = "Claim"}, "+1.235M ore"}};
    for (const auto& [options, text] : cases) {
        view->Populate(ore, {}, options);
        EXPECT_EQ(label->Text(), text);
    }
}

TEST_F(BaseStorageItemViewTest, AnIconAloneCanStillBeClicked) {
    std::int64_t clicked = 0;
    view->Populate(ore, {this, [&](Ref<IStorageItemView> item) { clicked = item->Amount(); }}, {.iconOnly = true, .imageAlpha = 0.5f});
    const Ref<Image> icon = tile->GetInChildren<Image>();
    EXPECT_TRUE(StepUntil([&] { return icon->OverrideSprite(); }));
    EXPECT_EQ(icon->Alpha(), 0.5f);
    EXPECT_FALSE(tile->Find("itemAmountText")->IsActive());
    tile->GetInChildren<Button>()->Click();
    EXPECT_EQ(clicked, 1'234'567);
}

}
}
