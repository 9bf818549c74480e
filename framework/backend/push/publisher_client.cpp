/*
 * Sends notifications through the call helpers of the gRPC client, either waiting for the response
 * or returning a task for it.
 */
#include "framework/backend/push/publisher_client.h"

#include "QV/Rpc/Pellor/notification_service.pb.h"

namespace Veltrane {

Pellor::PublishResponse PublisherClient::Publish(const Pellor::PublishRequest& request,
                                                 const CallOptions& options) const {
  // gRPC finds the remote method by this name, so it must match the schema's.
  return Call<Pellor::PublishResponse>("Publish", request, options);
}

Engine::Task<Pellor::PublishResponse> PublisherClient::PublishAsync(const Pellor::PublishRequest& request,
                                                                    const CallOptions& options) const {
  return CallAsync<Pellor::PublishResponse>("Publish", request, options);
}

}  // namespace Veltrane
