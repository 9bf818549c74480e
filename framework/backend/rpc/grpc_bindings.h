#pragma once

#include "framework/backend/rpc/call_invoker.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

/// Binds a client that is made of the shared invoker. Services ask for it like for any other:
/// `type.Required(&Ping::_client)` with `PingServiceClient* _client`.
template <class Client>
void BindGrpcClient(IBindingContainer& container) {
  Bind<Client>(container).ToMethodWithRequiredInstantResolution(
      [](IResolutionContainer& services) { return std::make_shared<Client>(Resolve<CallInvoker>(services)); });
}

/// Lets the JSON codecs know a message type. A service error of an unknown type reads as a plain failure.
void BindGrpcDescriptor(IBindingContainer& container, const google::protobuf::Descriptor* message);
/// Bind ProtocolTypeRegistry, of all bound descriptors, and the two codecs that use it.
void BindGrpcTypeRegistry(IBindingContainer& container);
void BindGrpcJsonParser(IBindingContainer& container);
void BindGrpcJsonFormatter(IBindingContainer& container);

}  // namespace Veltrane
