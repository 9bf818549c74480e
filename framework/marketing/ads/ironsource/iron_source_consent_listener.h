#pragma once

#include "framework/marketing/ads/contracts.h"

namespace Veltrane {

class IronSourceAgent;
class IUserService;

/// Passes privacy decisions to the kit, and through it to the networks that it mediates.
class IronSourceConsentListener final : public Engine::Object, public IConsentListener {
 public:
  static void Describe(Engine::TypeBuilder<IronSourceConsentListener>& type);

  void OnGDPRUpdated(bool given) override;
  void OnCCPAUpdated(bool given) override;
  void OnCOPPAUpdated(bool given) override;

 private:
  IronSourceAgent* _agent = nullptr;
  IUserService* _userService = nullptr;
};

}  // namespace Veltrane
