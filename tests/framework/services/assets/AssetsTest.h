#pragma once
#include "engine/assets/Bundle.h"
#include "framework/services/assets/BaseAssetsManager.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/TestBackend.h"

namespace Com::Velquor::Pelmont {

// The assets service against the development backend, with bundles that the test publishes itself.
class AssetsTest : public FrameworkTest {
protected:
    struct Published {
        std::string storage = "CDN", destruction = "Auto";
        std::vector<std::string> needs;
        std::string content; // another content makes another version of the bundle
    };

    AssetsTest();
    void TearDown() override;

    // Makes a bundle and puts it on the CDN. It also comes with the app, unless its `storage` is "CDN". The bundle "reef", for example,
    // holds the template "reefView", the sprite "reefSprite", the material "reefMaterial" and the atlas "reefAtlas".
    void Publish(const std::string& id, Published options);
    void Publish(const std::string& id) { Publish(id, {}); }
    // Creates a new service, which finds what the previous one has left on disk.
    void Restart();

    template <class T> Delegate<void(T)> Hear(std::string text) {
        return {this, [this, text] { heard.Add(text); }};
    }
    void LoadBundle(const std::string& id);
    void LoadAsset(const std::string& id, const std::string& name);
    void Sync(const std::string& version);
    // Steps until the next answer has come, and a little longer, so that a surplus answer is noticed, too. Returns all answers since the
    // last call.
    std::string Answers();

    std::string BundleFile(const std::string& subfolder, const std::string& id) const;
    int Downloads(const std::string& id) const { return backend->CountRequests("/Android/" + id + "/"); }

    const std::string cooked = TemporaryFolder() + "/co oked%20";
    const std::string storedManifest = TemporaryFolder() + "/assets_manifest.json";
    Ptr<TestBackend> backend;
    Ptr<BaseAssetsManager> assets;
    List<std::string> heard;

private:
    JsonValue manifestEntries = JsonValue::Array();
};

}
