/*
 * Puts the id that the kit reports into the marketing ids of a login request, asking anew each
 * time.
 */
#include "framework/marketing/attribution/apps_flyer_marketing_tracker.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"

namespace Veltrane {

void AppsFlyerMarketingTracker::ConfigureLoginMarketing(Rpc::User_Login_Request_MarketingIds& marketingIds) {
  marketingIds.set_appsflyer(_kit->Call<std::string>("getAppsFlyerId"));
}

}  // namespace Veltrane
