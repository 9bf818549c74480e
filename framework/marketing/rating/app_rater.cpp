/*
 * Counts uses and events in one stored record and asks for a rating through the view once the
 * conditions hold. Each count goes through IncrementCount, which reloads the record, replaces it
 * when the app's version has changed, and then asks if it may. The view's answer comes back
 * through OnRequestResult and is written to the same record, where the next check finds it.
 * `_info` is the working copy: Load replaces it and Store writes it back whole, so a changed field
 * lasts only once a Store follows.
 */
#include "framework/marketing/rating/app_rater.h"

#include "engine/object/text.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/util/log/log.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

namespace {

// The keys of the record. The two "UntilPrompt" ones hold counts so far.
constexpr const char* kCurrentVersion = "CurrentVersion";
constexpr const char* kFirstUseDate = "firstUseDate";
constexpr const char* kUses = "usesUntilPrompt";
constexpr const char* kEvents = "eventsUntilPrompt";
constexpr const char* kRatedCurrentVersion = "ratedCurrentVersion";
constexpr const char* kRatedAnyVersion = "ratedAnyVersion";
constexpr const char* kDeclineToRate = "declineToRate";
constexpr const char* kReminderRequestDate = "reminderRequestDate";
// Questions shown in the current daily window, which began at the date under the next key.
constexpr const char* kPromptsLastDay = "promptsLastDay";
constexpr const char* kDateStartLastDay = "dateStartLastDay";

}  // namespace

void RatingConditions::Describe(Engine::TypeBuilder<RatingConditions>& type) {
  using Self = RatingConditions;
  type.Field("usesUntilPrompt", &Self::UsesUntilPrompt)
      .Field("eventsUntilPrompt", &Self::EventsUntilPrompt)
      .Field("daysUntilPrompt", &Self::DaysUntilPrompt)
      .Field("daysBeforeReminding", &Self::DaysBeforeReminding)
      .Field("userLevelUntilPrompt", &Self::UserLevelUntilPrompt)
      .Field("maxPromptsPerDay", &Self::MaxPromptsPerDay)
      .Field("promptAfterBackground", &Self::PromptAfterBackground);
}

// CheckDayReset as the initializer also loads the record, so it needs the storage and the app
// info, both required here.
void AppRater::Describe(Engine::TypeBuilder<AppRater>& type) {
  type.Required(&AppRater::_appInfo)
      .Required(&AppRater::_networkInfo)
      .Required(&AppRater::_storage, StorageInstaller::VolatileTag)
      .Optional(&AppRater::AppEvents, &AppRater::SetAppEvents)
      .Required(&AppRater::GUI, &AppRater::SetGUI)
      .Initializer(&AppRater::CheckDayReset);
}

void AppRater::SetAppEvents(IAppEvents* appEvents) {
  // Unsubscribes from the former events first, so that a replaced source no longer counts uses.
  // The qualified name keeps an override in a subclass from running here.
  AppRater::Dispose();
  _appEvents = appEvents;
  if (_appEvents) _appEvents->WasOnBackground().Add(0, Engine::Method<&AppRater::OnWasOnBackground>(this));
}

void AppRater::SetGUI(IAppRaterGUI* gui) {
  _gui = gui;
  // The view needs the rater before it is shown, since it reports the answer to it.
  if (_gui) _gui->SetAppRater(this);
}

void AppRater::Dispose() {
  if (_appEvents) _appEvents->WasOnBackground().Remove(Engine::Method<&AppRater::OnWasOnBackground>(this));
}

void AppRater::OnWasOnBackground() {
  if (PromptAfterBackground) IncrementUsesCounts(true);
}

void AppRater::IncrementUsesCounts(bool canPromptForRating) {
  IncrementCount(kUses, canPromptForRating);
}

void AppRater::IncrementEventCounts(bool canPromptForRating) {
  IncrementCount(kEvents, canPromptForRating);
}

// The count is stored whether or not the player may be asked. A record of another version is
// dropped, answers included, and the new one starts with one use.
void AppRater::IncrementCount(const char* key, bool canPromptForRating) {
  Load();
  if (_info[kCurrentVersion].ToString() == _appInfo->Version()) {
    // ResetStatistics leaves this date at 0, so the waiting time starts with the next count. The
    // Store below saves it too.
    if (_info[kFirstUseDate].ToLong() == 0) _info.Set(kFirstUseDate, TimeUtils::Timestamp());
    Store(key, _info[key].ToInt() + 1);
  } else {
    SaveFirstDefaults(TimeUtils::Timestamp(), 1);
  }
  if (canPromptForRating && RatingConditionsHaveBeenMet() && IsNetworkReachable()) ShowRateView();
}

bool AppRater::IsNetworkReachable() const {
  // An unknown state counts as no network, so the question waits for a later count.
  const INetworkInfoStatus status = _networkInfo->Connectivity();
  return status != INetworkInfoStatus::NotReachable && status != INetworkInfoStatus::Unknown;
}

bool AppRater::RatingConditionsHaveBeenMet() {
  // Must come first: it loads the record and clears the prompt count of an expired window, which
  // the limit below reads. With a limit of 2, counts 0 and 1 let a question through and 2 does
  // not.
  CheckDayReset();
  if (_info[kDeclineToRate].ToBool() || (AnyVersionRateIsValid && _info[kRatedAnyVersion].ToBool())) return false;
  return PreRatingCustomConditionsHaveBeenMet() &&
         (MaxPromptsPerDay < 0 || _info[kPromptsLastDay].ToInt() < MaxPromptsPerDay);
}

// A threshold of -1 for events is met from the start, as the count begins at 0. Without a delegate
// for the user's level, the level is not checked. After "Later", the reminder date holds questions
// back for DaysBeforeReminding days.
bool AppRater::PreRatingCustomConditionsHaveBeenMet() const {
  return SecondsSince(kFirstUseDate) >= DaysUntilPrompt * TimeUtils::SecondsInADay &&
         _info[kUses].ToInt() >= UsesUntilPrompt && _info[kEvents].ToInt() >= EventsUntilPrompt &&
         SecondsSince(kReminderRequestDate) >= DaysBeforeReminding * TimeUtils::SecondsInADay &&
         (!_getUserLevel || _getUserLevel() >= UserLevelUntilPrompt) && !_info[kRatedCurrentVersion].ToBool();
}

void AppRater::ShowRateView() {
  // Only a question that the view really puts counts towards the daily limit. The conditions are
  // not checked here, so a direct call passes them by.
  if (_gui && _gui->Show(true)) Store(kPromptsLastDay, _info[kPromptsLastDay].ToInt() + 1);
}

void AppRater::OnRequestResult(RateRequestResult result) {
  switch (result) {
    case RateRequestResult::Decline:
      Store(kDeclineToRate, true);
      break;
    case RateRequestResult::Delay:
      Store(kReminderRequestDate, TimeUtils::Timestamp());
      break;
    case RateRequestResult::Accept:
      _gui->Rate();
      // Changes only the working copy; the Store on the next line saves both marks in one write.
      _info.Set(kRatedAnyVersion, true);
      Store(kRatedCurrentVersion, true);
      break;
  }
  // Raised last, so that listeners find the answer already stored.
  _onRequestResultAction.Raise();
}

// The window is a span of seconds and not a calendar day: it ends when more than a day has passed
// since its start, and the next one starts at the check that notices this.
void AppRater::CheckDayReset() {
  Load();
  if (SecondsSince(kDateStartLastDay) <= TimeUtils::SecondsInADay) return;
  _info.Set(kPromptsLastDay, 0);
  Store(kDateStartLastDay, TimeUtils::Timestamp());
}

// A negative stored date is taken as 0. If the clock was set back behind the date, the result is
// negative, and conditions with a threshold of 0 days or more are not met.
std::int64_t AppRater::SecondsSince(const char* key) const {
  return TimeUtils::Timestamp() - std::max<std::int64_t>(_info[key].ToLong(), 0);
}

void AppRater::Load() {
  Attr stored;
  try {
    stored = _storage->Load(StorageKey);
  } catch (const std::exception& error) {
    // A failed read is only logged, and the record is then replaced below, so earlier counts and
    // answers are lost.
    LogW("AppRater", std::string("The rating record cannot be read and starts afresh: ") + error.what());
  }
  if (!stored.IsDic()) return SaveFirstDefaults(TimeUtils::Timestamp(), 0);
  _info = stored.AsDic();
}

void AppRater::Store(const char* key, Attr value) {
  _info.Set(key, std::move(value));
  _storage->Save(StorageKey, _info);
}

// Fills the working copy as well as the storage, so callers can read `_info` right after it.
void AppRater::SaveFirstDefaults(std::int64_t now, int uses) {
  _info = AttrDic{{kCurrentVersion, _appInfo->Version()},
                  {kFirstUseDate, now},
                  {kUses, uses},
                  {kEvents, 0},
                  {kRatedCurrentVersion, false},
                  {kRatedAnyVersion, false},
                  {kDeclineToRate, false},
                  {kReminderRequestDate, AttrLong(0)},
                  {kPromptsLastDay, 0},
                  {kDateStartLastDay, now}};
  _storage->Save(StorageKey, _info);
}

// Removes the whole record and also entries stored under the single field names. `_info` keeps its
// values until the next Load, which then writes a fresh record.
void AppRater::RemoveKeys() {
  for (const char* key : {StorageKey, kCurrentVersion, kUses, kEvents, kFirstUseDate, kRatedCurrentVersion,
                          kRatedAnyVersion, kDeclineToRate, kReminderRequestDate, kPromptsLastDay, kDateStartLastDay}) {
    _storage->Remove(key);
  }
}

std::string AppRater::ToString() const {
  return Engine::Format(
      "Config:\n[UsesUntilPrompt={0}, EventsUntilPrompt={1}, DaysUntilPrompt={2}, DaysBeforeReminding={3}, "
      "UserLevelUntilPrompt={4}, CurrentUserLevel={5}, MaxPromptsPerDay={6}, "
      "AnyVersionRateIsValid={7}]\nStatistics:\n[{8}]",
      UsesUntilPrompt, EventsUntilPrompt, DaysUntilPrompt, DaysBeforeReminding, UserLevelUntilPrompt, _getUserLevel(),
      MaxPromptsPerDay, AnyVersionRateIsValid, _info.ToString());
}

}  // namespace Veltrane
