#pragma once

#include "engine/object/type.h"

namespace Veltrane {

class IAppEventsInternal;

class IRestarter {
 public:
  virtual ~IRestarter() = default;
  /// Restarts from the first scene; services are kept. On return, the game data and all scene objects not kept across
  /// loads are gone, so call it last in a handler. Does nothing in a game that quits.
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
