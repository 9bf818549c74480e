#pragma once

#include "engine/scene/designer_event.h"
#include "engine/ui/graphics/image.h"

namespace Veltrane {

/// Two events that its owner raises and its template binds.
class ActivableItem final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ActivableItem>& type);
  Engine::DesignerEvent<> OnActivate, OnDeactivate;
};

struct TabButton {
  static void Describe(Engine::TypeBuilder<TabButton>& type);
  Engine::Ref<Engine::RectTransform> Tab;  // the page
  Engine::Ref<ActivableItem> Button;
};

/// The mark of a selected tab: the image beside it, invisible at first.
class TabButtonView final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TabButtonView>& type);
  void SetAlpha(float alpha) { Image().SetAlpha(alpha); }
  void SetColor(Engine::Color color) { Image().Color = color; }

 protected:
  void OnAwake() override { SetAlpha(0); }

 private:
  Engine::Image& Image() const { return Host().GetOrAddComponent<Engine::Image>(); }
};

/// Pages of which one is shown.
class TabGroupControl final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TabGroupControl>& type);
  static constexpr int InvalidIndex = -1;

  bool IsValidIndex(int index) const { return index >= 0 && index < static_cast<int>(_tabs.size()); }
  /// By its page or its button.
  void SelectTab(const Engine::RectTransform& tab);
  void SelectTab(int index);
  void OnClickTabButton(int index);
  void CycleTabs(int amount);

 protected:
  void OnStart() override;

 private:
  void SetTabEnabled(int index, bool enabled);

  std::vector<TabButton> _tabs;
  Engine::Ref<Engine::RectTransform> _initiallySelectedTab;
  int _selectedTabIndex = InvalidIndex;
};

}  // namespace Veltrane
