/*
 * Connects the portrait grid with the edit popup. The adapter reports cells as they come and go, a
 * pressed cell passes its id to the popup, and the popup reports id changes back, so that the
 * single highlight follows the selection. The popup's id is the only record of what is selected.
 */
#include "framework/social/profile/popups/portrait_grid_ui.h"

#include "framework/social/profile/popups/portrait_item_view.h"
#include "framework/social/profile/popups/user_profile_popup_control.h"

namespace Veltrane {

void PortraitGridUi::Describe(Engine::TypeBuilder<PortraitGridUi>& type) {
  type.Base<Engine::Component>()
      .Field("userProfilePopupControl", &PortraitGridUi::_userProfilePopupControl)
      .Field("portraitGridAdapter", &PortraitGridUi::_portraitGridAdapter)
      .Field("portraitHighlight", &PortraitGridUi::_portraitHighlight);
}

void PortraitGridUi::OnStart() {
  if (!_portraitGridAdapter) return;
  // The handlers are attached before the items are set, so that cells created by the filling are
  // not missed.
  _portraitGridAdapter->ItemAdded += Engine::Method<&PortraitGridUi::OnItemAdded>(this);
  _portraitGridAdapter->ItemRemoved += Engine::Method<&PortraitGridUi::OnItemRemoved>(this);
  if (_userProfilePopupControl)
    _userProfilePopupControl->PortraitIdChanged += Engine::Method<&PortraitGridUi::OnPortraitIdChanged>(this);

  auto* provider = Services::Get().Resolve<IPortraitConfigProvider>();
  if (const IPortraitConfig* portraits = provider ? provider->PortraitConfig() : nullptr)
    _portraitGridAdapter->Data().SetItems(portraits->PortraitItems());
}

void PortraitGridUi::OnItemAdded(PortraitItemView& cell) {
  const auto pressed = Engine::Method<&PortraitGridUi::OnCellPressed>(this);
  cell.ButtonPressed -= pressed;  // a refresh binds a cell again without releasing it
  cell.ButtonPressed += pressed;
  // Scrolling can bring the selected portrait back in another cell, which then has to take the
  // highlight.
  if (IsSelected(cell)) MoveHighlight(&cell);
}

void PortraitGridUi::OnItemRemoved(PortraitItemView& cell) {
  cell.ButtonPressed -= Engine::Method<&PortraitGridUi::OnCellPressed>(this);
  // The highlight is a child of the cell, so it is hidden before the cell can show another
  // portrait.
  if (IsSelected(cell)) MoveHighlight(nullptr);
}

void PortraitGridUi::OnCellPressed(PortraitItemView& cell) {
  if (_userProfilePopupControl) _userProfilePopupControl->SetPortraitId(cell.PortraitItem().Id);
  // With a popup, the id change has already moved the highlight; this call serves a grid without
  // one.
  MoveHighlight(&cell);
}

void PortraitGridUi::OnPortraitIdChanged() {
  // Only visible items are searched. If the selected one is scrolled away, the highlight is hidden
  // until OnItemAdded meets it.
  for (const auto& item : _portraitGridAdapter->Visible()) {
    if (PortraitItemView* cell = PortraitGridAdapter::ViewOf(*item); cell && IsSelected(*cell))
      return MoveHighlight(cell);
  }
  MoveHighlight(nullptr);
}

bool PortraitGridUi::IsSelected(const PortraitItemView& cell) const {
  return _userProfilePopupControl && _userProfilePopupControl->PortraitId() == cell.PortraitItem().Id;
}

void PortraitGridUi::MoveHighlight(PortraitItemView* cell) {
  if (!_portraitHighlight) return;
  if (cell) cell->SetHighlight(&_portraitHighlight->Transform());
  _portraitHighlight->SetActive(cell != nullptr);
}

}  // namespace Veltrane
