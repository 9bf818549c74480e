#pragma once

#include "engine/frame/loop.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

/// A clock, in seconds.
class IGameTime {
 public:
  virtual ~IGameTime() = default;
  virtual float Time() const = 0;  // slowed and stopped with Scale
  virtual float UnscaledTime() const = 0;
  virtual float DeltaTime() const = 0;  // of the last frame or update
  virtual float Scale() const = 0;
  virtual void SetScale(float scale) = 0;
  virtual int FrameCount() const = 0;
};

/// The engine's clock; its scale is that of the whole game.
class EnjinGameTime final : public Engine::Object, public IGameTime {
 public:
  float Time() const override { return static_cast<float>(Engine::Time::Now()); }
  float UnscaledTime() const override { return static_cast<float>(Engine::Time::UnscaledNow()); }
  float DeltaTime() const override { return Engine::Time::Delta(); }
  float Scale() const override { return Engine::Time::Scale(); }
  void SetScale(float scale) override { Engine::Time::SetScale(scale); }
  int FrameCount() const override { return Engine::Time::FrameCount(); }
};

/// A clock that advances only when it is updated.
class GameTime final : public Engine::Object, public IGameTime, public IDeltaUpdateable<> {
 public:
  struct Values {
    float UnscaledTime = 0, Time = 0, DeltaTime = 0, Scale = 1;
    int FrameCount = 0;
  };
  Values Now;  // writable, to continue from another time

  void Update(float dt) override {
    Now.DeltaTime = dt;  // not scaled
    ++Now.FrameCount;
    Now.UnscaledTime += dt;
    Now.Time += Now.Scale * dt;
  }
  float Time() const override { return Now.Time; }
  float UnscaledTime() const override { return Now.UnscaledTime; }
  float DeltaTime() const override { return Now.DeltaTime; }
  float Scale() const override { return Now.Scale; }
  void SetScale(float scale) override { Now.Scale = scale; }
  int FrameCount() const override { return Now.FrameCount; }
};

}  // namespace Veltrane
