#include "framework/backend/protocol/protocol_json.h"

#include <google/protobuf/util/json_util.h>
#include <google/protobuf/util/type_resolver.h>
#include <google/protobuf/util/type_resolver_util.h>

#include <set>
#include <stdexcept>

#include "framework/data/attr/forms/any_extensions.h"

namespace Veltrane {

namespace {
namespace pb = google::protobuf;
constexpr const char* kTypeUrlPrefix = "type.googleapis.com";

std::string TypeUrlOf(const std::string& fullName) {
  return kTypeUrlPrefix + ("/" + fullName);
}
}  // namespace

/// The library's own resolver knows every linked message and insists on one prefix; this one does neither.
class ProtocolTypeRegistry::Resolver final : public pb::util::TypeResolver {
 public:
  Resolver() = default;
  /// Also knows what a message consists of, whose own type need not be registered.
  Resolver(const Resolver& registered, const pb::Message& message) : _files(registered._files) {
    Add(message.GetDescriptor()->file());
  }

  void Add(const pb::FileDescriptor* file) {
    if (!_files.insert(file).second) return;
    for (int at = 0; at < file->dependency_count(); ++at) Add(file->dependency(at));
  }

  pb::util::Status ResolveMessageType(const std::string& url, pb::Type* type) override {
    const std::string name = AnyExtensions::GetTypeName(url);
    const pb::Descriptor* message = pb::DescriptorPool::generated_pool()->FindMessageTypeByName(name);
    if (!message || !_files.contains(message->file())) return pb::util::NotFoundError("Unregistered type " + name);
    return _linked->ResolveMessageType(TypeUrlOf(name), type);
  }
  pb::util::Status ResolveEnumType(const std::string& url, pb::Enum* type) override {
    return _linked->ResolveEnumType(url, type);
  }

 private:
  std::set<const pb::FileDescriptor*> _files;
  std::unique_ptr<pb::util::TypeResolver> _linked{
      pb::util::NewTypeResolverForDescriptorPool(kTypeUrlPrefix, pb::DescriptorPool::generated_pool())};
};

ProtocolTypeRegistry::ProtocolTypeRegistry(const std::vector<const pb::Descriptor*>& messages)
    : _resolver(std::make_shared<Resolver>()) {
  for (const pb::Descriptor* message : messages) _resolver->Add(message->file());
}

void ProtocolJsonParser::Parse(std::string_view json, pb::Message& message) const {
  std::string bytes;
  ProtocolTypeRegistry::Resolver resolver(*_registry._resolver, message);
  const auto status =
      pb::util::JsonToBinaryString(&resolver, TypeUrlOf(message.GetTypeName()), {json.data(), json.size()}, &bytes);
  if (!status.ok() || !message.ParseFromString(bytes)) {
    throw std::invalid_argument("The JSON is no " + message.GetTypeName() + ": " + status.ToString());
  }
}

std::string ProtocolJsonFormatter::Format(const pb::Message& message) const {
  std::string json;
  ProtocolTypeRegistry::Resolver resolver(*_registry._resolver, message);
  const auto status =
      pb::util::BinaryToJsonString(&resolver, TypeUrlOf(message.GetTypeName()), message.SerializeAsString(), &json);
  if (!status.ok()) throw std::invalid_argument(message.GetTypeName() + " has no JSON form: " + status.ToString());
  return json;
}

std::string ToLogText(const pb::Message& message) {
  std::string json;
  return pb::util::MessageToJsonString(message, &json).ok() ? json : message.ShortDebugString();
}

}  // namespace Veltrane
