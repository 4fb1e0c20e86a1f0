#include "game/hud/windows/FeatureWindowView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/data/player/FetchAfter.h"

namespace Com::Velquor::Corvane {

COMPONENT(WindowTab)
COMPONENT(FeatureWindowView)

void WindowTab::SetCount(std::int64_t count) {
    countText->SetText("(" + FormatCount(count) + ")");
    countBadge->SetActive(count != 0);
}

void FeatureWindowView::OnComponentReady() {
    Base::OnComponentReady();
    AudioUtils::PlayAudioClip(openSoundId);
}

void FeatureWindowView::ToggleLoader(bool isShown, const std::string& reason) {
    if (isShown) loaderReasons.Set(reason, GameEngine::UIManager()->HoldBlockerSpinner());
    else loaderReasons.Remove(reason);
}

void FeatureWindowView::EndAllLoaderReasons() {
    for (const std::string& reason : loaderReasons.Keys()) ToggleLoader(false, reason);
}

void FeatureWindowView::SetOnHelp(Delegate<void()> showHelp) {
    if (!helpButton) return;
    helpButton->OwnerSceneObject().SetActive(true);
    helpButton->SetOnClick({this, [showHelp] { AudioUtils::PlayButtonSound(), showHelp(); }});
}

void FeatureWindowView::SetTitle(std::string_view text) { title->SetText(text); }

void FeatureWindowView::AddTab(const Ref<WindowTab>& tab, Delegate<void()> onChosen) {
    if (tabs.Contains(tab)) return; // the tabs are added again if an open window is filled again
    tabs.Add(tab);
    tab->Button()->OnClick().Add({this, [this, tab, onChosen] { ShowAsOpen(tab), onChosen(); }});
}

void FeatureWindowView::ShowAsOpen(const Ref<WindowTab>& tab) {
    for (const Ref<WindowTab>& each : tabs) each->Toggle(each == tab);
}

bool FeatureWindowView::IsOutdated() const { return !shownEnd.IsNone() && shownEnd < ServerTime::UtcNow(); }

void FeatureWindowView::ShowCountdown(DateTime end, Delegate<void()> onExpired) {
    FetchAfter(end);
    shownEnd = end > ServerTime::UtcNow() ? end : DateTime();
    countdown->Show();
    countdown->Populate(end, std::move(onExpired));
}

}
