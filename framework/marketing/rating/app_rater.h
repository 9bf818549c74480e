#pragma once

#include <cstdint>
#include <string>

#include "engine/object/type.h"
#include "framework/data/attr/attr.h"
#include "framework/marketing/rating/contracts.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAppEvents;
class IAppInfo;
class IAttrStorage;
class INetworkInfo;

/// When a player may be asked for a rating.
struct RatingConditions {
  static void Describe(Engine::TypeBuilder<RatingConditions>& type);

  int UsesUntilPrompt = 20;
  int EventsUntilPrompt = -1;
  std::int64_t DaysUntilPrompt = 30;
  std::int64_t DaysBeforeReminding = 1;
  int UserLevelUntilPrompt = 20;
  int MaxPromptsPerDay = -1;          // negative: no limit
  bool PromptAfterBackground = true;  // a return from the background counts as a use
};

/// Counts uses and keeps the player's answer, for each version of the app anew.
class AppRater : public Engine::Object, public RatingConditions, public IAppRater, public IDisposable {
 public:
  static constexpr const char* StorageKey = "AppRaterInfo";

  static void Describe(Engine::TypeBuilder<AppRater>& type);

  bool AnyVersionRateIsValid = false;

  IAppEvents* AppEvents() const { return _appEvents; }
  void SetAppEvents(IAppEvents* appEvents);
  IAppRaterGUI* GUI() const { return _gui; }
  void SetGUI(IAppRaterGUI* gui);
  void SetGetUserLevel(GetUserLevelDelegate getUserLevel) override { _getUserLevel = std::move(getUserLevel); }
  void ShowRateView() override;
  void IncrementUsesCounts(bool canPromptForRating) override;
  void IncrementEventCounts(bool canPromptForRating) override;
  void ResetStatistics() override { SaveFirstDefaults(0, 0); }
  void OnRequestResult(RateRequestResult result) override;
  Engine::Event<>& OnRequestResultAction() override { return _onRequestResultAction; }

  virtual void RemoveKeys();
  virtual std::string ToString() const;
  void Dispose() override;

 protected:
  /// All but a refusal and the daily limit.
  virtual bool PreRatingCustomConditionsHaveBeenMet() const;

 private:
  void OnWasOnBackground();
  void IncrementCount(const char* key, bool canPromptForRating);
  bool RatingConditionsHaveBeenMet();
  bool IsNetworkReachable() const;
  void CheckDayReset();
  /// A record that is missing or broken starts afresh.
  void Load();
  void Store(const char* key, Attr value);
  void SaveFirstDefaults(std::int64_t now, int uses);
  std::int64_t SecondsSince(const char* key) const;

  IAppInfo* _appInfo = nullptr;
  INetworkInfo* _networkInfo = nullptr;
  IAttrStorage* _storage = nullptr;
  IAppEvents* _appEvents = nullptr;
  IAppRaterGUI* _gui = nullptr;

  GetUserLevelDelegate _getUserLevel;
  Engine::Event<> _onRequestResultAction;
  AttrDic _info;
};

}  // namespace Veltrane
