#pragma once

#include "engine/frame/loop.h"

namespace Veltrane {

/// Serial numbers for a type, from 1 in each run of the game.
template <class T>
class UniqueID final : public Engine::Object {
 public:
  static int NextUID() { return ++Engine::Loop::Current().Part<UniqueID>()._last; }

 private:
  int _last = 0;
};

}  // namespace Veltrane
