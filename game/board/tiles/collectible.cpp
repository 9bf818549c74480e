/*
 * Ties a collectible's view to its tile and counts down its tries. Init stores the tile, model and
 * word validator, and SetRemainingTries then decides whether the view listens for words. A counted
 * word leads through UpdateTry to a tick or, at 0, to Disable, which also ends a collecting.
 */
#include "game/board/tiles/collectible.h"

#include "engine/ui/graphics/label.h"
#include "game/board/tiles/collectible_animator.h"
#include "game/board/tiles/tile.h"

namespace Zelkin {

void ICollectible::Describe(Engine::TypeBuilder<ICollectible>& type) {
  type.Base<UiComponent>()
      .Field("triesText", &ICollectible::_triesText)
      .Field("triesHolder", &ICollectible::_triesHolder)
      .Field("animator", &ICollectible::_animator)
      .Field("substractTries", &ICollectible::SubstractTries);
}

void ICollectible::Init(Zelkin::Tile& tile, std::shared_ptr<BaseCollectibleModel> model,
                        IWordValidator& wordValidator) {
  _tile = &tile;
  _model = std::move(model);
  _wordValidator = &wordValidator;
  // Needs _wordValidator to be set already, or Listen would return without subscribing.
  SetRemainingTries(_model->Tries);
  if (_animator) _animator->PlayIdle();
}

void ICollectible::SetTile(Zelkin::Tile* tile) {
  _tile = tile;
}

void ICollectible::Disable() {
  Hide();
  Listen(false);
  // The tile may hold another view by now, as in Tile::UpdateCollectible; without the test this
  // would take that one off.
  if (_tile && _tile->Collectible() == this) _tile->TakeCollectible(nullptr);
}

void ICollectible::SetRemainingTries(int tries) {
  _remainingTries = tries;
  if (_triesHolder) _triesHolder->SetActive(tries >= 0);
  if (_triesText && tries >= 0) _triesText->SetText(Engine::ToText(tries));
  Listen(tries >= 0);
}

void ICollectible::Listen(bool listens) {
  if (!_wordValidator) return;
  auto& validated = _wordValidator->OnWordValidated();
  // Unsubscribing first keeps repeated calls from counting one word twice.
  validated -= Engine::Method<&ICollectible::WordValidated>(this);
  if (listens) validated += Engine::Method<&ICollectible::WordValidated>(this);
}

void ICollectible::WordValidated(WordValidationResult result, bool userWritten, const std::string&) {
  if (result == WordValidationResult::TooShort || !userWritten || !SubstractTries) return;
  if (!_tile || _tile->MarkedForReveal) return;
  // From 2 tries, two words give 1 and 0. The floor matters because -1 would mean no counter.
  SetRemainingTries(std::max(0, _remainingTries - 1));
  UpdateTry(result);
}

void ICollectible::UpdateTry(WordValidationResult) {
  if (_remainingTries > 0) {
    if (_animator) _animator->PlayTick();
  } else if (_animator) {
    _animator->PlayDisable(Engine::Method<&ICollectible::Disable>(this));
  } else {
    Disable();
  }
}

void ICollectible::OnCollectingFinished() {
  Disable();
  // Disable leaves _tile set, so the event can still name the tile.
  CollectionFinished.Raise(_tile.Get());
}

}  // namespace Zelkin
