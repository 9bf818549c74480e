#include "framework/extras/network/network_message.h"

#include <algorithm>

#include "engine/object/text.h"
#include "framework/util/crypto/cryptography_utils.h"

namespace Veltrane {

bool NetworkMessageData::HasClientId(std::uint8_t id) const {
  return ClientIds && std::ranges::find(*ClientIds, id) != ClientIds->end();
}

bool NetworkMessageData::operator==(const NetworkMessageData& other) const {
  return MessageType == other.MessageType && Unreliable == other.Unreliable &&
         (!ClientIds || !other.ClientIds || ClientIds == other.ClientIds);
}

std::int32_t NetworkMessageData::GetHashCode() const {
  std::int32_t hash = CryptographyUtils::HashCombine(MessageType, Unreliable);
  if (!ClientIds) return hash;
  for (const std::uint8_t id : *ClientIds) hash = CryptographyUtils::HashCombine(hash, id);
  return hash;
}

std::string NetworkMessageData::ToString() const {
  std::string text = Engine::Format("[NetworkMessageData MessageType={0} Unreliable={1}", MessageType, Unreliable);
  for (std::size_t index = 0; ClientIds && index < ClientIds->size(); ++index) {
    text += Engine::Format(" ClientId{0}={1}", index, (*ClientIds)[index]);
  }
  return text + "]";
}

void NetworkMessageSenderExtensions::SendMessage(INetworkMessageSender& sender, const NetworkMessageData& data,
                                                 const INetworkShareable& obj) {
  const auto message = sender.CreateMessage(data);
  obj.Serialize(*message->Writer());
  message->Send();
}

void NetworkMessageSenderExtensions::SendMessage(INetworkMessageSender& sender, const NetworkMessageData& data,
                                                 std::string_view body) {
  const auto message = sender.CreateMessage(data);
  message->Writer()->Write(body, static_cast<int>(body.size()));
  message->Send();
}

}  // namespace Veltrane
