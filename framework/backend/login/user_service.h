#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Veltrane {

class LocalUser;
class User;

/// Who the player is. The id and the token are there before the first login, and outlast the program.
class IUserService {
 public:
  virtual ~IUserService() = default;
  virtual LocalUser* User() = 0;
  /// Players known through linked accounts. The linking service changes the list itself.
  virtual std::vector<std::shared_ptr<Veltrane::User>>& Friends() = 0;
  virtual std::uint64_t UserId() = 0;
  /// 0 without a session.
  virtual std::uint64_t SessionId() = 0;
  /// A secret: it goes to the backend and into no log.
  virtual std::string SecurityToken() = 0;
  /// The backend has accepted this user.
  virtual bool UserHasRegistered() = 0;

  /// Forgets the player of this session.
  virtual void ClearUser() = 0;
  /// Forgets the id as well, also on the disk: the next one to ask for it gets a new one.
  virtual void ClearStoredUser() = 0;
};

}  // namespace Veltrane
