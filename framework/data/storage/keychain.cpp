/*
 * Passes keychain calls to the implementation given to SetNative, a plain pointer that is not
 * deleted here, and turns failing statuses into exceptions. Constructing a KeychainItem already
 * asks for the default access group, so SetNative has to come first.
 */
#include "framework/data/storage/keychain.h"

#include "engine/object/text.h"

namespace Veltrane {

namespace {

KeychainBridge::INative* currentNative = nullptr;

void Check(int status) {
  if (status != 0) throw KeychainItemException(status);
}

}  // namespace

KeychainBridge::INative& KeychainBridge::Native() {
  if (!currentNative) throw std::logic_error("Keychain is only supported on Ios");
  return *currentNative;
}
void KeychainBridge::SetNative(INative* native) {
  currentNative = native;
}

KeychainItemException::KeychainItemException(int status)
    : std::runtime_error("Keychain returned error " + Engine::ToText(status)) {}

KeychainItem::KeychainItem(std::string id, const std::string& accessGroup, const std::string& service) {
  const std::string seed = SeedId();
  // With the seed "AB12" the group "shared" becomes "AB12.shared"; without a seed there is no
  // leading dot.
  const std::string begin = seed.empty() ? "" : seed + ".";
  _item.Id = std::move(id);
  _item.AccessGroup = accessGroup.empty() ? DefaultAccessGroup() : begin + accessGroup;
  _item.Service = service.empty() ? _item.AccessGroup : begin + service;
}

std::string KeychainItem::SeedId() {
  const std::string group = DefaultAccessGroup();
  // Without a dot, find returns npos and substr keeps the whole group.
  return group.substr(0, group.find('.'));
}

void KeychainItem::SetValue(const std::string& value) const {
  Check(KeychainBridge::Native().Set(_item, value));
}

void KeychainItem::Clear() const {
  constexpr int kNotFound = -25300;
  const int status = KeychainBridge::Native().Clear(_item);
  // Clearing an item that does not exist counts as done, so this one status does not throw.
  if (status != kNotFound) Check(status);
}

}  // namespace Veltrane
