/*
 * Moves the program on from its first scene, either after a delay or as soon as the component
 * starts. Both ways check that the target exists and log an error instead of loading a missing
 * scene.
 */
#include "framework/core/launch/LaunchComponents.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/text/Format.h"
#include "engine/scene/Scene.h"

namespace Com::Velquor::Pelmont {

COMPONENT(SplashScreenComponent)
COMPONENT(GameSceneLauncher)
COMPONENT(CoroutineRunner)

void SplashScreenComponent::OnWake() {
    // Checked once, so a wrong name is logged once and OnUpdate then stays idle.
    isValidScene = Scene::Exists(targetSceneName);
    if (!isValidScene) Log::Error(Format("Invalid target scene [{0}] in SplashScreenComponent", targetSceneName));
}

void SplashScreenComponent::OnUpdate() {
    if (!isValidScene) return;
    timePassed += Clock::DeltaTime();
    if (static_cast<float>(timePassed) >= splashDurationInSeconds) Scene::Load(targetSceneName);
}

void GameSceneLauncher::OnStart() {
    if (Scene::ActiveName() == mainGameSceneName) Log::Error("You should not have the GameSceneLauncher on this scene.");
    else if (Scene::Exists(mainGameSceneName)) Scene::Load(mainGameSceneName);
    else Log::Error(Format("Invalid target scene [{0}] in GameSceneLauncher", mainGameSceneName));
}

}
