/*
 * Writes the Game Center records as text and holds the login of the empty implementation. A user's
 * text contains that of its verification, so signature and salt appear there too only as lengths.
 */
#include "framework/backend/linking/providers/game_center.h"

#include "engine/object/text.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<GameCenterUser::AgeGroup>& values) {
  using enum GameCenterUser::AgeGroup;
  values.Values<Unknown, Underage, Adult>();
}

std::string GameCenterUserVerification::ToString() const {
  return Engine::Format("[GameCenterUserVerification: Url={0}, Signature={1}, Salt={2}, Time={3}]", Url,
                        Engine::Format("{0} bytes", Signature.size()), Engine::Format("{0} bytes", Salt.size()), Time);
}

std::string GameCenterUser::ToString() const {
  return Engine::Format("[GameCenterUser: UserId={0}, Alias={1}, DisplayName={2}, Age={3}, Verification={4}]", UserId,
                        Alias, DisplayName, Engine::ToText(Age), Verification.ToString());
}

std::string GameCenterScore::ToString() const {
  return Engine::Format("[GameCenterScore: Category={0}, Value={1}]", Category, Value);
}

std::string GameCenterAchievement::ToString() const {
  // UnachievedDescription is not part of the text. The last value is computed from Percent.
  return Engine::Format(
      "[GameCenterAchievement: Id={0}, Percent={1}, Points={2}, Hidden={3}, Title={4}, AchievedDescription={5}, "
      "IsUnlocked={6}]",
      Id, Percent, Points, Hidden, Title, AchievedDescription, IsUnlocked());
}

void EmptyGameCenter::Login(ErrorDelegate cbk) {
  // Set before the callback and the event, so both find IsConnected() true. The callback runs
  // first.
  _isConnected = true;
  cbk(nullptr);
  NotifyStateChanged();
}

}  // namespace Veltrane
