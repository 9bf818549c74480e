/*
 * Registers what is needed to read and write protobuf messages as JSON. Message types are bound
 * one at a time as MessageDescriptor entries, the registry gathers them through ResolveList, and
 * the parser and the formatter are each built from that registry. A codec therefore needs the
 * registry's binding too, and the registry holds just the types whose descriptors were bound.
 */
#include "framework/backend/rpc/grpc_bindings.h"

#include "framework/backend/protocol/protocol_json.h"

namespace Veltrane {

namespace {

// Gives the raw pointer a binding type of its own, under which ResolveList can collect many. The
// descriptor is not owned.
struct MessageDescriptor {
  const google::protobuf::Descriptor* Value = nullptr;
};

template <class Codec>
void BindCodec(IBindingContainer& container) {
  Bind<Codec>(container).ToMethodWithRequiredInstantResolution(
      [](IResolutionContainer& services) { return std::make_shared<Codec>(*Resolve<ProtocolTypeRegistry>(services)); });
}

}  // namespace

void BindGrpcDescriptor(IBindingContainer& container, const google::protobuf::Descriptor* message) {
  Bind<MessageDescriptor>(container).ToInstance(MessageDescriptor{message});
}

void BindGrpcTypeRegistry(IBindingContainer& container) {
  Bind<ProtocolTypeRegistry>(container).ToMethodWithRequiredInstantResolution([](IResolutionContainer& services) {
    std::vector<const google::protobuf::Descriptor*> messages;
    for (const MessageDescriptor* bound : ResolveList<MessageDescriptor>(services)) messages.push_back(bound->Value);
    return ProtocolTypeRegistry(messages);
  });
}

void BindGrpcJsonParser(IBindingContainer& container) {
  BindCodec<ProtocolJsonParser>(container);
}
void BindGrpcJsonFormatter(IBindingContainer& container) {
  BindCodec<ProtocolJsonFormatter>(container);
}

}  // namespace Veltrane
