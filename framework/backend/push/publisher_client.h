#pragma once

#include "framework/backend/rpc/grpc_client.h"

namespace qv::rpc::pellor {
class PublishRequest;
class PublishResponse;
}  // namespace qv::rpc::pellor

namespace Veltrane {

/// Sends a notification to the subscribers of its topic. For tools: the game only subscribes.
class PublisherClient : public GrpcClient {
 public:
  explicit PublisherClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.pellor.Publisher") {}
  Pellor::PublishResponse Publish(const Pellor::PublishRequest& request, const CallOptions& options = {}) const;
  Engine::Task<Pellor::PublishResponse> PublishAsync(const Pellor::PublishRequest& request,
                                                     const CallOptions& options = {}) const;
};

}  // namespace Veltrane
