#pragma once

#include "engine/ui/layout/rect_transform.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "game/ui/tutorial/overlay/gui_tutorial_element.h"

namespace Engine {
class Button;
}
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// What both text boxes are told. Position and size are in canvas units, from the middle of the screen.
struct GUITutorialTextData {
  static void Describe(Engine::TypeBuilder<GUITutorialTextData>& type);
  void Place(Engine::RectTransform& box) const;

  bool HideOnClick = false;
  std::string Key;
  std::vector<std::string> Parameters;
  Engine::Vec2 Position, Size;
};

/// A text whose parameters are text keys too.
Veltrane::LocalizeTextKey TextWithKeyParameters(const std::string& key, const std::vector<std::string>& parameters);

/// A text box; its parameters are shown as they are.
class GUITutorialText final : public GUITutorialElement {
 public:
  struct Data : GUITutorialTextData {
    static void Describe(Engine::TypeBuilder<Data>& type);
    std::string AnchorObject;  // the box then lies at this object, moved by Offset
    Engine::Vec3 Offset;
    bool FreezeX = false;  // and keeps the X of Position
  };
  static void Describe(Engine::TypeBuilder<GUITutorialText>& type);

  void Init(const Data& data);
  /// This text stays: from now on Init only places the box.
  void SetParamsToText(const std::vector<std::string>& listParams, const std::string& key);

 private:
  void OnLateUpdate() override { FollowAnchor(); }
  void FollowAnchor();
  void SetText(const std::string& key, const std::vector<std::string>& parameters);

  Engine::Ref<Engine::RectTransform> _containerRect;
  Engine::Ref<Veltrane::LocalizedTextMesh> _text;
  Data _data;
  Engine::Ref<Engine::SceneObject> _anchor;
  bool _doNotInit = false;
};

/// A text box that its button closes.
class GUITutorialTextWithButton final : public GUITutorialElement {
 public:
  struct Data : GUITutorialTextData {
    static void Describe(Engine::TypeBuilder<Data>& type);
    std::string ButtonKey;
  };
  static void Describe(Engine::TypeBuilder<GUITutorialTextWithButton>& type);

  void Init(const Data& data, Engine::Action completedCallback);
  void OnClick();

 protected:
  void OnAwake() override;

 private:
  Engine::Ref<Engine::RectTransform> _containerRect;
  Engine::Ref<Veltrane::LocalizedTextMesh> _text, _buttonText;
  Engine::Ref<Engine::Button> _button;
  Engine::Action _completedCallback;
};

}  // namespace Zelkin
