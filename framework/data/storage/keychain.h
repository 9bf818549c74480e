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

  /// What the system offers. Statuses are 0 for success.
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

/// One secret of the keychain. Apps of one maker share what has the same access group and service.
class KeychainItem final {
 public:
  /// An empty access group stands for the app's own one, an empty service for the access group.
  KeychainItem(std::string id, const std::string& accessGroup, const std::string& service);

  /// The app's own access group.
  static std::string DefaultAccessGroup() { return KeychainBridge::Native().GetDefaultAccessGroup(); }
  /// The maker's id, which all its access groups start with.
  static std::string SeedId();

  /// Empty when there is none.
  std::string Value() const { return KeychainBridge::Native().Get(_item); }
  void SetValue(const std::string& value) const;
  void Clear() const;

 private:
  KeychainBridge::ItemStruct _item;
};

}  // namespace Veltrane
