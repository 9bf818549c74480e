#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Engine {
class Image;
class TimelineDirector;
}  // namespace Engine

namespace Zelkin {

/// Celebrates words found in a row, from the second on (template "combos/view"). The game keeps the count.
class WSComboViewModel final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WSComboViewModel>& type);

  void OnComboChanged(int combo);
  void MuteAllComboFx();
  void HideAllFxObj();

 private:
  void Flash();

  Engine::Ref<Engine::TimelineDirector> _timelDirector;
  std::vector<Engine::Ref<Engine::SceneObject>> _fxObjs;
  Engine::Ref<Engine::Transform> _avatar;
  Engine::Ref<Engine::Image> _screemImg;
};

}  // namespace Zelkin
