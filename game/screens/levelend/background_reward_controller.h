#pragma once

#include "engine/scene/designer_event.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class RawImage;
class TimelineDirector;
}  // namespace Engine

namespace Zelkin {

/// Shows the background that the finished level has unlocked over the level end, and puts it behind the game once it is
/// claimed.
class BackgroundRewardController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BackgroundRewardController>& type);

  void Show();
  void Claim();

 private:
  Engine::Routine Close();

  Engine::Ref<Engine::TimelineDirector> _timeline;
  Engine::Ref<Engine::RawImage> _picture;
  Engine::DesignerEvent<> _closed;
  bool _isClaimClicked = false;
};

}  // namespace Zelkin
