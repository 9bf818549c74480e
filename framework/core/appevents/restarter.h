#pragma once

#include "engine/object/type.h"

namespace Veltrane {

class IAppEventsInternal;

class IRestarter {
 public:
  virtual ~IRestarter() = default;
  /// Starts again from the first scene; the services stay. When it returns, the game data and every scene object that
  /// is not kept across loads are gone: make it the last thing that a handler does.
  virtual void RestartGame() = 0;
};

class DefaultRestarter final : public Engine::Object, public IRestarter {
 public:
  static void Describe(Engine::TypeBuilder<DefaultRestarter>& type);
  void RestartGame() override;

 private:
  IAppEventsInternal* _appEvents = nullptr;
};

}  // namespace Veltrane
