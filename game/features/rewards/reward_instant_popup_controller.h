#pragma once

#include <memory>
#include <vector>

#include "engine/ui/layout/ui_component.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine
namespace Veltrane {
class CurrencySetReward;
class LocalizedTextMesh;
class UIScreen;
struct CurrencyValue;
}  // namespace Veltrane

namespace Zelkin {

/// One currency of the popup below.
class RewardPopupResourceWidget final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<RewardPopupResourceWidget>& type);
  void Init(const Veltrane::CurrencyValue& value);

  Engine::Ref<Engine::CanvasGroup> Group;

 private:
  Engine::Ref<Engine::Image> _icon;
  Engine::Ref<Veltrane::LocalizedTextMesh> _text;
};

/// Lets the currencies of a reward rise and fade one after another, then closes itself. It grants nothing.
class RewardInstantPopupController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<RewardInstantPopupController>& type);

  /// Null when the template is missing.
  static Veltrane::UIScreen* LoadPrefab();
  /// Pushes the popup and initializes it.
  static void Open(std::shared_ptr<Veltrane::CurrencySetReward> reward, Engine::Action onClose = {});

  /// Without a reward it closes at once. `onClose` runs when the screen is removed.
  void Init(const std::shared_ptr<Veltrane::CurrencySetReward>& reward, Engine::Action onClose);

 protected:
  void OnAwake() override;

 private:
  void DoInit(const Veltrane::CurrencySetReward& reward);
  void StartAnimation();
  void OnFeedbackEnd(const Engine::Ref<RewardPopupResourceWidget>& item);
  void OnScreenRemove(Veltrane::UIScreen&) { std::exchange(_onClose, nullptr)(); }
  void Close();

  Engine::Ref<RewardPopupResourceWidget> _rewardPrefab;
  std::vector<Engine::Ref<RewardPopupResourceWidget>> _rewardWidgets;  // those that have not finished
  Engine::Action _onClose;
};

}  // namespace Zelkin
