#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/backend/linking/contracts.h"

namespace Veltrane {

/// What all links share: their state, and the accounts that they know by id.
class BaseLink : public Engine::Object, public ILink {
 public:
  LinkState State() const override { return _state; }
  void AddStateChangeDelegate(StateChangeDelegate cbk) override { _eventStateChange += std::move(cbk); }
  void ClearStateChangeDelegate() override { _eventStateChange.Clear(); }
  void Dispose() override;

 protected:
  /// From now on the state is that of the provider's service.
  void Follow(ILoginStatus& service);
  /// Also reports a state that has not changed.
  void SetState(LinkState state);

  /// Links the account to the player, unless it has no id.
  void AddOwnAccount(LocalUser& user, const std::string& id, const std::string& name) const;
  /// The signed-in account if it is one of the user's, else the first such friend; null for a stranger.
  template <class Account>
  const Account* FindAccount(const User& user, const Account* own, const std::vector<Account>& friends) const {
    const auto isTheirs = [&](const Account& account) { return user.HasLink(Provider(), account.UserId); };
    if (own && isTheirs(*own)) return own;
    const auto found = std::ranges::find_if(friends, isTheirs);
    return found == friends.end() ? nullptr : &*found;
  }
  template <class Account>
  void AppendAccounts(const std::vector<Account>& friends, std::vector<UserAccount>& accounts) const {
    for (const Account& account : friends) {
      if (!account.UserId.empty()) accounts.push_back({Provider(), account.UserId});
    }
  }
  /// Writes it below the temporary data, and records its path.
  Error SavePhoto(User& user, const Engine::Picture& photo, const char* folder, std::uint32_t photoSize) const;

 private:
  void OnServiceChanged();

  Engine::Ref<ILoginStatus> _service;
  LinkState _state = LinkState::Disconnected;
  Engine::Event<LinkState> _eventStateChange;
};

}  // namespace Veltrane
