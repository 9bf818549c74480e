#pragma once

#include <functional>

#include "engine/object/type.h"
#include "framework/backend/login/contracts.h"
#include "framework/backend/login/game_data_contracts.h"
#include "framework/core/container/unique_list.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

class IUserServiceInternal;

/// What logins with and without a server share: loading the game data, and reporting failures.
class BaseLoginService : public Engine::Object, public ILoginServiceInternal {
 public:
  static void Describe(Engine::TypeBuilder<BaseLoginService>& type);

  void AddErrorListener(ILoginErrorListener* listener);

 protected:
  /// A failure is logged, since the loading screen waits for an outcome.
  template <class Listener, class Method, class... Args>
  static void Notify(const UniqueList<Listener>& listeners, const Method& method, Args&&... args) {
    RunGuarded([&] { listeners.Call(method, args...); });
  }

  /// Empty for success, and when there is no loader. A failure has been reported to the error listeners.
  Error LoadGameData(const std::function<GameDataParseResult(IGameDataLoader&)>& load);
  void NotifyError(const Error& error);
  static Error ProcessGameDataParseResult(GameDataParseResult result);

 private:
  IGameDataLoader* _gameDataLoader = nullptr;
  UniqueList<ILoginErrorListener> _errorListeners;
};

/// The login without a server: it loads what is saved, and has ended when it returns.
class EmptyLoginService final : public BaseLoginService {
 public:
  static void Describe(Engine::TypeBuilder<EmptyLoginService>& type);
  void Login(ErrorDelegate callback) override;
  void SetLinkState(Rpc::User_Link_Type) override {}

 private:
  IUserServiceInternal* _userService = nullptr;
};

}  // namespace Veltrane
