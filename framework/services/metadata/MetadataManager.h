/*
 * Keeps the latest successful metadata request and answers from it whether social sign-in is
 * offered. `RefreshMetadata` sends a new request, `OnMetadata` puts it in place of the old one,
 * and the getters read the reply through it.
 */
#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/services/gateway/BaseRemoteService.h"
#include "framework/services/metadata/MetadataRecords.h"

namespace Com::Velquor::Pelmont {

struct RequestMetadata : BaseRemoteService<RequestMetadataResponse> {
    RequestMetadata(RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);
    bool EnableSocialMediaLogin() const { return TypedResponse()->EnableSocialMediaLogin; }
};

// Asks the backend at start-up whether players may sign in through social media. They may, until it has said otherwise.
class MetadataManager : public Object, public virtual IGameService {
public:
    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    std::string ServiceReport() const override;
    void Destroy() override {}

    void RefreshMetadata();
    // The empty pointer must be tested first: it means that no reply has come yet, and that counts
    // as yes.
    bool EnableSocialMediaLogin() const { return !latestMetadataResponse || latestMetadataResponse->EnableSocialMediaLogin(); }

private:
    void OnMetadata(Ptr<IRemoteService> service) { latestMetadataResponse = Cast<RequestMetadata>(service); }

    Ptr<RequestMetadata> latestMetadataResponse;
};

}
