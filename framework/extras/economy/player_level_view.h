#pragma once

#include "framework/economy/events/hud_events.h"
#include "framework/economy/feedback/particle_feedback.h"
#include "framework/economy/hud/counters/counting.h"

namespace Engine {
class Label;
class Slider;
}  // namespace Engine

namespace Veltrane {

class IHudLevelData {
 public:
  virtual ~IHudLevelData() = default;
  virtual int Level() const = 0;
  /// Within the level, from 0 to 1.
  virtual float LevelProgress() const = 0;
};

class IHudLevelDataProvider {
 public:
  virtual ~IHudLevelDataProvider() = default;
  /// May be null.
  virtual const IHudLevelData* LevelData() = 0;
};

/// The player's level and a bar towards the next. Experience fills the bar level by level.
class PlayerLevelView final : public Engine::Component, public IRewardFeedbackTarget {
 public:
  static void Describe(Engine::TypeBuilder<PlayerLevelView>& type);

  /// Null is ignored.
  void SetLevelData(const IHudLevelData* data);
  void SetLevelLabel(int level);
  void SetProgressSlider(float progress);

  std::shared_ptr<IPositionProvider> ParticlesTarget() override;
  void OnParticleReached() override { _trigger.Release(); }

 protected:
  void OnStart() override;

 private:
  struct Standing {
    int Level;
    float Progress;
  };
  const IHudLevelData* CurrentData() const;
  void OnExperience(const ExperienceRewardEvent& event);
  Engine::Routine Animate();
  Engine::Routine Fill(float from, float to);

  Engine::Ref<Engine::Slider> _progressSlider;
  Engine::Ref<Engine::Label> _levelLabel;
  Engine::Ref<RewardFeedback> _experienceRewardFeedback;  // without it experience is not shown
  float _sliderFillDuration = 1;                          // of a whole bar
  CountingTrigger _trigger;

  Engine::Ref<IHudLevelDataProvider> _levelDataProvider;
  Engine::Ref<IGameEventDispatcher> _gameEventDispatcher;
  GameEventListenerList _listeners;
  std::optional<Standing> _levelData;  // a copy: the provider's own changes before the animation begins
};

}  // namespace Veltrane
