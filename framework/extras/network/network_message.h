#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/extras/io/network_shareable.h"

namespace Veltrane {

/// What travels with a message's body.
struct NetworkMessageData {
  std::uint8_t MessageType = 0;
  bool Unreliable = false;
  /// The targets of a server's message (null or empty: all clients), or the sender of a message that a server received.
  std::optional<std::vector<std::uint8_t>> ClientIds;
  std::int32_t MessageLength = 0;  // of the body, set on receipt

  bool HasClientId(std::uint8_t id) const;
  /// The ids count only if both sides have a list; the length never does.
  bool operator==(const NetworkMessageData& other) const;
  std::int32_t GetHashCode() const;
  std::string ToString() const;
};

class INetworkMessage {
 public:
  virtual ~INetworkMessage() = default;
  /// Null once the message is sent.
  virtual IWriter* Writer() = 0;
  virtual void Send() = 0;
};

class INetworkMessageSender {
 public:
  virtual ~INetworkMessageSender() = default;
  virtual std::unique_ptr<INetworkMessage> CreateMessage(const NetworkMessageData& data) = 0;
};

class INetworkMessageReceiver {
 public:
  virtual ~INetworkMessageReceiver() = default;
  virtual void OnMessageReceived(const NetworkMessageData& data, IReader& reader) = 0;
};

/// Create, write and send in one call.
class NetworkMessageSenderExtensions {
 public:
  static void SendMessage(INetworkMessageSender& sender, const NetworkMessageData& data, const INetworkShareable& obj);
  static void SendMessage(INetworkMessageSender& sender, const NetworkMessageData& data, std::string_view body);
  static void SendMessage(INetworkMessageSender& sender, const INetworkShareable& obj) { SendMessage(sender, {}, obj); }
  static void SendMessage(INetworkMessageSender& sender, std::string_view body) { SendMessage(sender, {}, body); }
};

}  // namespace Veltrane
