#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/object.h"
#include "framework/backend/protocol/messages.h"

namespace Veltrane {

/// The message types that can be read and written as JSON, also inside an Any: the given ones, and all others of their
/// schema files and of those that these import. It never changes, and copies share it.
class ProtocolTypeRegistry {
 public:
  explicit ProtocolTypeRegistry(const std::vector<const google::protobuf::Descriptor*>& messages);

 private:
  friend class ProtocolJsonParser;
  friend class ProtocolJsonFormatter;
  class Resolver;
  std::shared_ptr<Resolver> _resolver;
};

/// Reads protobuf's JSON mapping.
class ProtocolJsonParser final : public Engine::Object {
 public:
  explicit ProtocolJsonParser(ProtocolTypeRegistry registry) : _registry(std::move(registry)) {}
  /// Throws std::invalid_argument for broken JSON, an unknown member or type, and nesting deeper than 100.
  void Parse(std::string_view json, google::protobuf::Message& message) const;

 private:
  ProtocolTypeRegistry _registry;
};

/// Writes it, without the fields that hold their defaults.
class ProtocolJsonFormatter final : public Engine::Object {
 public:
  explicit ProtocolJsonFormatter(ProtocolTypeRegistry registry) : _registry(std::move(registry)) {}
  /// Throws std::invalid_argument for an unknown type.
  std::string Format(const google::protobuf::Message& message) const;

 private:
  ProtocolTypeRegistry _registry;
};

/// A message as the log shows it: as JSON, or in protobuf's own text form if it holds data of an unknown type.
std::string ToLogText(const google::protobuf::Message& message);

}  // namespace Veltrane
