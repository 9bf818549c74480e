/*
 * Shows one page out of a list and tells the tab buttons which of them is selected. Selecting by
 * page, by click or by cycling ends in SelectTab(int), which turns the old entry off and the new
 * one on through SetTabEnabled.
 */
#include "framework/ui/widgets/tab_group_control.h"

#include "framework/util/log/log.h"

namespace Veltrane {

void ActivableItem::Describe(Engine::TypeBuilder<ActivableItem>& type) {
  type.Base<Engine::Component>()
      .Field("onActivate", &ActivableItem::OnActivate)
      .Field("onDeactivate", &ActivableItem::OnDeactivate);
}

void TabButton::Describe(Engine::TypeBuilder<TabButton>& type) {
  type.Field("tab", &TabButton::Tab).Field("button", &TabButton::Button);
}

void TabButtonView::Describe(Engine::TypeBuilder<TabButtonView>& type) {
  type.Base<Engine::Component>()
      .Operation("SetAlpha", &TabButtonView::SetAlpha)
      .Operation("SetColor", &TabButtonView::SetColor);
}

void TabGroupControl::Describe(Engine::TypeBuilder<TabGroupControl>& type) {
  type.Base<Engine::Component>()
      .Field("tabs", &TabGroupControl::_tabs)
      .Field("initiallySelectedTab", &TabGroupControl::_initiallySelectedTab)
      .Operation<TabGroupControl, int>("SelectTab", &TabGroupControl::SelectTab)
      .Operation("OnClickTabButton", &TabGroupControl::OnClickTabButton)
      .Operation("CycleTabs", &TabGroupControl::CycleTabs);
}

void TabGroupControl::OnStart() {
  // A tab selected by code before this runs is kept.
  if (_selectedTabIndex == InvalidIndex && _initiallySelectedTab) SelectTab(*_initiallySelectedTab);
}

void TabGroupControl::SelectTab(const Engine::RectTransform& tab) {
  const auto found = std::ranges::find_if(_tabs, [&](const TabButton& entry) {
    return entry.Tab == &tab || (entry.Button && &entry.Button->Host() == &tab.Host());
  });
  if (found != _tabs.end()) return SelectTab(static_cast<int>(found - _tabs.begin()));
  LogE("Trying to select a non existing tab", this);
}

void TabGroupControl::SelectTab(int index) {
  // Going from 0 to 2 stores 2, turns entry 0 off and then entry 2 on. The first time the old
  // index is -1, which SetTabEnabled skips. An index out of range leaves no page shown, and
  // selecting the same tab again repeats its OnActivate.
  if (index != _selectedTabIndex) SetTabEnabled(std::exchange(_selectedTabIndex, index), false);
  SetTabEnabled(index, true);
}

void TabGroupControl::OnClickTabButton(int index) {
  if (IsValidIndex(index)) SelectTab(index);
}

void TabGroupControl::CycleTabs(int amount) {
  const int count = static_cast<int>(_tabs.size());
  // Adding count keeps a step back from going negative: with 4 tabs, -1 from tab 0 gives (0 - 1 +
  // 4) % 4 = 3. An empty list has no valid index, so nothing is divided by zero and
  // OnClickTabButton drops the 0.
  OnClickTabButton(IsValidIndex(_selectedTabIndex) ? (_selectedTabIndex + amount % count + count) % count : 0);
}

void TabGroupControl::SetTabEnabled(int index, bool enabled) {
  if (!IsValidIndex(index)) return;
  const auto& [tab, button] = _tabs[static_cast<std::size_t>(index)];
  // Only the order in the scene changes; _tabs keeps its own, so indexes stay valid.
  enabled ? tab->SetAsLastSibling() : tab->SetAsFirstSibling();
  tab->Host().SetActive(enabled);
  if (button) (enabled ? button->OnActivate : button->OnDeactivate).Raise();
}

}  // namespace Veltrane
