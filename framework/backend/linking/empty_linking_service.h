/*
 * Stands in for the linking service where linking isn't supported, so that callers need no special
 * case. It keeps no links or rules and has no state but one error.
 */
#pragma once

#include "engine/object/object.h"
#include "framework/backend/linking/contracts.h"

namespace Veltrane {

/// Answers every request with an error, at once.
class EmptyLinkingService final : public Engine::Object, public ILinkingService {
 public:
  void AddLink(ILink*) override {}
  void AddLinkingRule(ILinkingRule*) override {}
  // The callback runs before this method returns, so callers must be ready for that.
  void LoginLinks(ErrorDelegate cbk) override { cbk(&_notSupported); }
  void LoginLink(ILink*, ErrorDelegate cbk) override { cbk(&_notSupported); }
  void GetUsersById(const std::vector<std::uint64_t>&, UsersDelegate cbk) override { cbk({}, &_notSupported); }
  void GetUsersPhotos(const UserList&, std::uint32_t, UsersDelegate cbk) override { cbk({}, &_notSupported); }
  void GetUsersPhotosById(const std::vector<std::uint64_t>&, std::uint32_t, UsersDelegate cbk) override {
    cbk({}, &_notSupported);
  }

 private:
  // Callbacks get a pointer to this member, which is valid only as long as the service lives.
  const Error _notSupported{"Linking not supported"};
};

}  // namespace Veltrane
