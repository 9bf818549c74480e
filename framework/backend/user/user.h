#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/ordered_map.h"
#include "framework/backend/protocol/messages.h"
#include "framework/util/time/date_time.h"

namespace Engine {
class Picture;
}

namespace Veltrane {

/// An account at an outside provider.
struct UserAccount {
  Rpc::User_Link_Provider Provider{};
  std::string ExternalId;

  static UserAccount FromMessage(const Rpc::User_Link_Account& message);
  Rpc::User_Link_Account ToMessage() const;
  bool operator==(const UserAccount&) const = default;
};

/// A player as the client sees one. A copy shares its names with the original; all else is its own.
class User {
 public:
  using Provider = Rpc::User_Link_Provider;
  using ByProvider = Engine::OrderedMap<Provider, std::string>;

  explicit User(std::uint64_t id = 0, std::vector<UserAccount> links = {},
                std::shared_ptr<const Rpc::User_Link_Info> info = nullptr);
  User(const User& other);
  User& operator=(const User&) = delete;
  virtual ~User() = default;

  std::uint64_t Id;    // 0 for one who is only known by an external account
  std::string TempId;  // identifies this user on this device meanwhile
  std::vector<UserAccount> Links;
  std::shared_ptr<const Rpc::User_Link_Info> Info;  // never null

  bool AppInstalled() const { return Id != 0; }

  std::optional<std::string> GetExternalId(Provider provider) const;
  std::vector<std::string> GetExternalIds(Provider provider) const;
  bool HasLink(Provider provider, const std::string& externalId) const;
  /// False when it is linked already.
  bool AddLink(UserAccount account);

  const ByProvider& Names() const { return *_names; }
  void AddName(Provider provider, std::string name) { _names->Set(provider, std::move(name)); }
  std::optional<std::string> GetName(Provider provider) const;
  /// The first that is not empty.
  std::optional<std::string> Name() const;

  const ByProvider& PhotoPaths() const { return _photoPaths; }
  void AddPhotoPath(Provider provider, std::string path) { _photoPaths.Set(provider, std::move(path)); }
  std::optional<std::string> GetPhotoPath(Provider provider) const;
  std::optional<std::string> PhotoPath() const;
  /// Decoded once, as soon as there is a file; null until then.
  std::shared_ptr<Engine::Picture> PhotoTexture();

  /// Takes over all that the other knows. False for the very same object.
  bool Combine(const User& other);

  /// The same known id, or a shared account. Not even reflexive: keep users out of hashed sets.
  bool operator==(const User& other) const;
  std::int32_t GetHashCode() const { return static_cast<std::int32_t>(Id); }
  virtual std::string ToString() const;

 private:
  std::shared_ptr<ByProvider> _names = std::make_shared<ByProvider>();
  ByProvider _photoPaths;
  std::shared_ptr<Engine::Picture> _photoTexture;
};

/// What the backend said of the player's age and consent. Until it has: no consent, and under age.
struct LegalState {
  bool IsAnonymous = true;
  bool IsFacebookEnabled = false;
  bool IsVideoAdsAnonymous = true;
  bool IsUnderAgeOfConsent = true;

  bool operator==(const LegalState&) const = default;
};

/// The player at this device, with what the login said of the session. Nothing else remembers their legal state; the
/// user service tells when it changes.
class LocalUser final : public User, public LegalState {
 public:
  explicit LocalUser(std::uint64_t id = 0, std::vector<UserAccount> links = {}) : User(id, std::move(links)) {}

  std::uint64_t SessionId = 0;
  DateTime RegistrationTime;  // UTC
  bool IsNewUser = false;
  Rpc::User_Importance UserImportance{};
  bool IsCheater = false;

  void SetUserData(const Rpc::User_Login_GenericData_User& data);
  void SetTermsOfServiceData(const Rpc::TermsOfService_Data& data);
  void ForgetTermsOfServiceData() { static_cast<LegalState&>(*this) = {}; }
  using User::operator==;
  std::string ToString() const override;
};

}  // namespace Veltrane
