#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/object/type.h"
#include "framework/backend/login/contracts.h"
#include "framework/backend/login/game_data_contracts.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

/// What logins with and without a server share: loading the game data, and reporting failures.
class BaseLoginService : public Engine::Object, public ILoginServiceInternal {
 public:
  static void Describe(Engine::TypeBuilder<BaseLoginService>& type);

  /// Runs at the start of every login. The container only wires listeners that exist; this makes the others.
  Engine::Action CreateListeners;

  void AddErrorListener(ILoginErrorListener* listener);

 protected:
  /// Listeners of one kind, each once. One that throws is logged, and the others run.
  template <class Listener>
  class Listeners {
   public:
    void Add(Listener* listener) {
      if (listener && std::find(_all.begin(), _all.end(), listener) == _all.end()) _all.push_back(listener);
    }
    void Notify(const std::function<void(Listener&)>& notify) const {
      for (const auto& listener : std::vector(_all)) {
        if (listener) RunGuarded([&] { notify(*listener); });
      }
    }

   private:
    std::vector<Engine::Ref<Listener>> _all;
  };

  /// Empty for success, and when there is no loader. A failure has been reported to the error listeners.
  Error LoadGameData(const std::function<GameDataParseResult(IGameDataLoader&)>& load);
  void NotifyError(const Error& error);
  static Error ProcessGameDataParseResult(GameDataParseResult result);

 private:
  IGameDataLoader* _gameDataLoader = nullptr;
  Listeners<ILoginErrorListener> _errorListeners;
};

/// The login without a server: it loads what is saved, and has ended when it returns.
class EmptyLoginService final : public BaseLoginService {
 public:
  static void Describe(Engine::TypeBuilder<EmptyLoginService>& type);
  void Login(ErrorDelegate callback) override;
  void SetLinkState(Rpc::User_Link_Type) override {}
};

}  // namespace Veltrane
