/*
 * Loads the game data for a login and turns the outcome into an error that listeners and the
 * caller can handle. The login without a server builds on this: it settles whose saved game to
 * use, loads it, and calls back before it returns.
 */
#include "framework/backend/login/base_login_service.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/user/user_service.h"

namespace Veltrane {

void BaseLoginService::Describe(Engine::TypeBuilder<BaseLoginService>& type) {
  // A game may have no loader; LoadGameData then reports success without loading.
  type.Optional(&BaseLoginService::_gameDataLoader);
}

void BaseLoginService::AddErrorListener(ILoginErrorListener* listener) {
  _errorListeners.Add(listener);
}

void BaseLoginService::NotifyError(const Error& error) {
  Notify(_errorListeners, &ILoginErrorListener::OnLoginError, error);
}

Error BaseLoginService::ProcessGameDataParseResult(GameDataParseResult result) {
  switch (result) {
    case GameDataParseResult::Success:
      return {};
    case GameDataParseResult::GameConfigRollback:
      return ErrorExtensions::ToError(ErrorExtensions::CreateLoginRequiredError("Game config rollback"));
    // Takes in ParseError and any value without a case of its own, so a result added later counts
    // as corrupted data until it gets one.
    default:
      return ErrorExtensions::ToError(ErrorExtensions::CreateGameDataError("Corrupted game data"));
  }
}

Error BaseLoginService::LoadGameData(const std::function<GameDataParseResult(IGameDataLoader&)>& load) {
  if (!_gameDataLoader) return {};
  // Starts as a failure: if the load throws inside the guard, nothing is assigned and the outcome
  // is corrupted data, not success.
  GameDataParseResult result = GameDataParseResult::ParseError;
  RunGuarded([&] { result = load(*_gameDataLoader); });
  const Error outcome = ProcessGameDataParseResult(result);
  // Listeners hear of the failure before the caller does, and so before the login's callback.
  if (outcome.HasError()) NotifyError(outcome);
  return outcome;
}

void EmptyLoginService::Describe(Engine::TypeBuilder<EmptyLoginService>& type) {
  type.Base<BaseLoginService>().Required(&EmptyLoginService::_userService);
}

void EmptyLoginService::Login(ErrorDelegate callback) {
  const Error outcome = LoadGameData([this](IGameDataLoader& loader) {
    // Each computer has made up an id of its own, and saved games are copied from one to the other.
    const std::uint64_t userId = _userService->UserId(), player = loader.FindPlayer(userId);
    // Must come before LoadLocal, which then runs under the right id. If this computer made up 7
    // and FindPlayer answers 9 for the copied game, the user becomes 9.
    if (player != userId) _userService->SetUserId(player);
    loader.AllowConfigRollback(true);  // no login could ever bring the newer configuration
    return loader.LoadLocal();
  });
  // Null means success. Otherwise the pointer is to a local, so a callback that keeps the error
  // must copy it.
  callback(outcome.HasError() ? &outcome : nullptr);
}

}  // namespace Veltrane
