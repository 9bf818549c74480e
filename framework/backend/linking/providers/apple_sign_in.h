/*
 * Defines what linking needs from Sign in with Apple, and an implementation that refuses it.
 * EmptyAppleSignIn sends both login and logout through Refuse, which raises the state event and
 * then gives the callback an error, all before the call returns.
 */
#pragma once

#include <string>

#include "engine/object/object.h"
#include "framework/backend/linking/contracts.h"

namespace Veltrane {

/// The credential of a sign-in. The code and the token are secrets.
struct AppleSignInUser {
  std::string UserId;
  std::string State;
  std::string FullName;
  std::string Email;
  std::string AuthCode;
  std::string IdentityToken;
  std::int64_t RealUserStatus = 0;
};

struct AppleSignInErrorCode {
  static constexpr int kUnknown = 0, kUnavailable = 1, kRequiresUI = 2, kAuthorization = 3, kUserCancelled = 4;
};

class IAppleSignIn : public virtual ILoginStatus {
 public:
  virtual void Login(ErrorDelegate cbk, bool withUi) = 0;
  virtual void Logout(ErrorDelegate cbk) = 0;
  virtual AppleSignInUser User() const = 0;
};

/// Never available, never connected.
class EmptyAppleSignIn final : public Engine::Object, public IAppleSignIn {
 public:
  bool IsAvailable() const override { return false; }
  bool IsConnected() const override { return false; }
  bool IsConnecting() const override { return false; }
  Engine::Event<>& StateChangeEvent() override { return _stateChange; }

  void Login(ErrorDelegate cbk, bool) override { Refuse(cbk); }
  void Logout(ErrorDelegate cbk) override { Refuse(cbk); }
  // The blank user has an empty UserId, which AppleSignInLink takes to mean that there is nothing
  // to link.
  AppleSignInUser User() const override { return {}; }

 private:
  void Refuse(const ErrorDelegate& cbk) {
    _stateChange.Raise();
    // The error lives on the stack, so a callback must copy whatever it wants to keep.
    const Error error(AppleSignInErrorCode::kUnavailable, "Empty AppleSignIn implementation");
    cbk(&error);
  }

  Engine::Event<> _stateChange;
};

}  // namespace Veltrane
