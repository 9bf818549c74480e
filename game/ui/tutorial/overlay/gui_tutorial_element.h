#pragma once

#include <string_view>

#include "engine/scene/scene_object.h"

namespace Zelkin {

/// A part of the tutorial overlay.
class GUITutorialElement : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<GUITutorialElement>& type) { type.Base<Component>(); }

  /// The first active object of that name in any scene. A path such as "Boosts/Hint" tells namesakes apart.
  static Engine::SceneObject* FindObject(std::string_view name);

  void Show() { Host().SetActive(true); }
  void Hide() { Host().SetActive(false); }
};

/// Turns a tap anywhere, or a typed letter, into the end of a step.
class GUITutorialFullScreenClickable final : public GUITutorialElement {
 public:
  static void Describe(Engine::TypeBuilder<GUITutorialFullScreenClickable>& type);
  void Init(bool active, Engine::Action completedCallback);
  void OnCallComplete() { std::exchange(_completedCallback, nullptr)(); }

 private:
  void OnUpdate() override;

  Engine::Action _completedCallback;
};

/// Points at an object. Unrotated it points down, and its tip lies at the object's position plus Position.
class GUITutorialArrow final : public GUITutorialElement {
 public:
  struct Data {
    static void Describe(Engine::TypeBuilder<Data>& type);
    bool FollowObject = false, HideOnClick = false;
    std::string ObjectName;
    Engine::Vec2 Position;
    float Rotation = 0, Scale = 1;
  };
  static void Describe(Engine::TypeBuilder<GUITutorialArrow>& type);

  /// Without an object the arrow stays where it was.
  void Init(Engine::SceneObject* referenceObject, const Data& data);

 private:
  void OnLateUpdate() override;
  void UpdateArrowPosition();

  Engine::Ref<Engine::Transform> _arrow;
  Data _data;
  Engine::Ref<Engine::SceneObject> _referenceObject;
};

}  // namespace Zelkin
