/*
 * Shows the emote picker and the emote bubble on their own, without a game around them. The
 * fixture instantiates a view under the top bar, and the test then populates and drives it
 * directly. Picks go to a recording owner, whose list of ids shows what was handed over and in
 * which order.
 */
#include "engine/animation/Skeleton.h"
#include "engine/scene/Scene.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/features/emotes/CompetitiveEmoteView.h"
#include "game/features/emotes/EmoteViews.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {

namespace {

struct EmoteSender : Object, IEmotesOwner {
    void RequestSendEmote(const Ptr<EmoteInfoVO>& emote) override { sent.Add(emote->Id); }

    List<std::string> sent;
};

class EmotesTest : public GameTest {
protected:
    // This emote's asset has no template, so the views must cope with such a row; the counts
    // expected below hold with it in the table.
    EmotesTest() { AddRows(R"({"EmotesInfo": [{"Id": "dance", "EmoteType": "None", "AssetId": "NoSuchTemplate"}]})"); }

    template <class View> Ref<View> ShowOnTop(const std::string& assetId) {
        GameEngine::AssetsManager()->LoadAssetsBatch({assetId}, {}, {}, true);
        Play("wait 1s");
        const Ref<View> view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(assetId);
        view->OwnerSceneObject().SetParentAndResetTransform(Scene::Root().Find("topBarParent"));
        return view;
    }
    static Ptr<EmoteInfoVO> Emote(std::string_view id) { return GameEngine::GetVO<EmoteInfoVO>(id); }
};

TEST_F(EmotesTest, ThePickerHasOneStillButtonForEachEmoteAndHandsOverThePickedOne) {
    const auto owner = Create<EmoteSender>();
    const Ref<EmotesPanelView> panel = ShowOnTop<EmotesPanelView>("emotesPanel");
    panel->Populate(owner.Get());
    // Populating again must replace the buttons, not add a second set: the counts stay 8 and 4.
    panel->Populate(owner.Get());
    const SceneObject& picker = panel->OwnerSceneObject();
    EXPECT_EQ(picker.Find("iconsParent")->ChildCount(), 8);
    EXPECT_EQ(picker.Find("textParent")->ChildCount(), 4);
    EXPECT_TRUE(picker.Find("laugh/skeletonAnimation")->Get<Skeleton>()->IsFrozen());

    for (const char* id : {"laugh", "goodLuck"}) {
        // A pick hides the panel, so each round has to show it anew.
        panel->Show();
        Play(Format("wait 500ms \n expect goodLuck/emoteText Good luck! \n tap {0}", id));
        EXPECT_FALSE(panel->IsVisible());
    }
    EXPECT_EQ(owner->sent, (List<std::string>{"laugh", "goodLuck"}));
}

TEST_F(EmotesTest, ASecondEmoteReplacesTheBubbleAndStaysForItsWholeTime) {
    const Ref<CompetitiveEmoteView> bubble = ShowOnTop<CompetitiveEmoteView>("emoteBubble");
    const auto shows = [&](std::string_view path) { return bubble->OwnerSceneObject().Find(path)->IsActiveInHierarchy(); };
    bubble->Populate();
    bubble->Display(Emote("thanks"));
    Play("wait 3s \n expect textTooltip/message Thanks!");

    // The first bubble is 3 s old here. Had its timer kept running, it would have hidden the party
    // emote before the next check, 6 s after the first display. Instead the second is still there
    // after 3 s and gone after 4.5 s of its own.
    bubble->Display(Emote("party"));
    Play("wait 3s");
    EXPECT_FALSE(shows("textTooltip"));
    EXPECT_TRUE(shows("EmoteParty"));
    EXPECT_FALSE(shows("EmoteParty/insetImage"));
    EXPECT_FALSE(bubble->OwnerSceneObject().GetInChildren<Skeleton>()->IsFrozen());
    Play("wait 1500ms");
    EXPECT_FALSE(shows("imageTooltip"));
}

}

}
