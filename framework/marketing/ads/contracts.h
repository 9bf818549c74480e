#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/marketing/ads/ad_listeners.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Loads and shows the ads of one type.
class IAdTypeProvider {
 public:
  virtual ~IAdTypeProvider() = default;

  virtual AdTypeState State() const = 0;
  virtual void AddListener(IAdListener* listener) = 0;
  virtual void RemoveListener(IAdListener* listener) = 0;

  /// In order of creation.
  virtual const std::vector<std::shared_ptr<AdPlacement>>& AvailablePlacements() const = 0;
  virtual AdPlacement& CreateAdPlacement(std::string tag, std::string id) = 0;
  /// The oldest with that tag, or null.
  virtual AdPlacement* FindAdPlacement(std::string_view tag) const = 0;
  bool HasAdPlacement(std::string_view tag) const { return FindAdPlacement(tag) != nullptr; }

  // Load only what is NotReady, and show only what is Ready, while the type is Idle.
  virtual void LoadPlacement(AdPlacement& placement) = 0;
  virtual void ShowPlacement(AdPlacement& placement) = 0;
};

class IRewardedVideosAdTypeProvider : public virtual IAdTypeProvider {
 public:
  virtual bool HasVideoAvailable(const AdPlacement& placement) = 0;
};

class IInterstitialsAdTypeProvider : public virtual IAdTypeProvider {
 public:
  virtual bool IsInterstitialReady(const AdPlacement& placement) = 0;
};

class IOfferWallAdTypeProvider : public virtual IAdTypeProvider {
 public:
  virtual bool IsWallAvailable(const AdPlacement& placement) = 0;
  /// Asks for the credits earned on the wall of the placement with this id. They arrive as its reward.
  virtual void GetRewards(const std::string& id) = 0;
};

class ISurveyWallAdTypeProvider : public virtual IOfferWallAdTypeProvider {};

class IBannersAdTypeProvider : public virtual IAdTypeProvider {
 public:
  BannerPosition Position = BannerPosition::Top;  // of the next banner to load

  virtual void Hide(AdPlacement& placement) = 0;
  virtual void Destroy(AdPlacement& placement) = 0;
};

/// One ad network.
class IAdProvider {
 public:
  virtual ~IAdProvider() = default;

  Engine::Event<> ProviderEnabled;
  /// Consent is withheld for an anonymous user.
  bool IsAdsAnonymousUser = false;

  // Null for a type that it does not serve
  virtual IRewardedVideosAdTypeProvider* RewardedVideos() const = 0;
  virtual IInterstitialsAdTypeProvider* Interstitials() const = 0;
  virtual IOfferWallAdTypeProvider* OfferWall() const = 0;
  virtual ISurveyWallAdTypeProvider* SurveyWall() const = 0;
  virtual IBannersAdTypeProvider* BannersAd() const = 0;

  virtual std::string AppKey() const = 0;
  virtual bool IsEnabled() const = 0;
  virtual void Enable() = 0;
  virtual void Disable() = 0;
  /// Has the network's kit check its own integration.
  virtual void Validate() = 0;
};

/// The game's way to ads, whichever network serves them.
class IAdsManager : public virtual IDisposable {
 public:
  /// Only for types whose provider is also bound as an IAdTypeProvider.
  Engine::Event<> AdStarted, AdFinished;

  virtual bool IsEnabled() const = 0;
  /// Only while it is not enabled.
  virtual void Enable() = 0;
  virtual void Disable() = 0;
  virtual void ValidateIntegration() = 0;

  // Null for a type that is not bound
  virtual IRewardedVideosAdTypeProvider* RewardedVideos() const = 0;
  virtual IInterstitialsAdTypeProvider* Interstitials() const = 0;
  virtual IOfferWallAdTypeProvider* OfferWall() const = 0;
  virtual ISurveyWallAdTypeProvider* SurveyWall() const = 0;
  virtual IBannersAdTypeProvider* Banners() const = 0;
};

/// Tells one network the player's privacy decisions.
class IConsentListener {
 public:
  virtual ~IConsentListener() = default;

  virtual void OnGDPRUpdated(bool given) = 0;
  virtual void OnCCPAUpdated(bool given) = 0;
  virtual void OnCOPPAUpdated(bool given) = 0;
  virtual void RevokeGDPR() { OnGDPRUpdated(false); }
  virtual void RevokeCCPA() { OnCCPAUpdated(false); }
  virtual void RevokeCOPPA() { OnCOPPAUpdated(false); }
};

class IConsentManager {
 public:
  virtual ~IConsentManager() = default;
  /// GDPR and CCPA, to every listener.
  virtual void UpdateConsentProtocols(bool consentGiven) = 0;
};

}  // namespace Veltrane
