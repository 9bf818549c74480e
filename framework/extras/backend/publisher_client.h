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

  Method<Pellor::PublishRequest, Pellor::PublishResponse> PublishAsync{this, "Publish"};
};

}  // namespace Veltrane
