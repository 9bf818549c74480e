#pragma once

#include <stdexcept>
#include <string>

namespace Veltrane {

/// The iOS keychain. On other platforms every use throws, unless a stand-in is set.
class KeychainBridge {
 public:
  struct ItemStruct {
    std::string Id, Service, AccessGroup;
    auto operator<=>(const ItemStruct&) const = default;
  };

  /// The native API. A status of 0 means success.
  class INative {
   public:
    virtual ~INative() = default;
    virtual int Set(const ItemStruct& item, const std::string& value) = 0;
    virtual std::string Get(const ItemStruct& item) = 0;
    virtual int Clear(const ItemStruct& item) = 0;
    virtual std::string GetDefaultAccessGroup() = 0;
  };
  static INative& Native();
  static void SetNative(INative* native);
};

class KeychainItemException : public std::runtime_error {
 public:
  explicit KeychainItemException(int status);
};

/// One keychain secret. Apps of one vendor share items with the same access group and service.
class KeychainItem final {
 public:
  /// An empty access group defaults to the app's own, an empty service to the access group.
  KeychainItem(std::string id, const std::string& accessGroup, const std::string& service);

  /// The app's own access group.
  static std::string DefaultAccessGroup() { return KeychainBridge::Native().GetDefaultAccessGroup(); }
  /// The vendor id that prefixes all its access groups.
  static std::string SeedId();

  /// Empty when there is none.
  std::string Value() const { return KeychainBridge::Native().Get(_item); }
  void SetValue(const std::string& value) const;
  void Clear() const;

 private:
  KeychainBridge::ItemStruct _item;
};

}  // namespace Veltrane
