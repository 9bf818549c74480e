#pragma once

#include <memory>
#include <string>

#include "engine/ui/layout/ui_component.h"
#include "game/model/levels/collectible_model.h"
#include "game/model/words/word_validation.h"

namespace Engine {
class Label;
}

namespace Zelkin {

class CollectibleAnimator;

/// The view of something that lies on a tile. With tries, each word that the player spells counts them down, and it
/// goes at 0. A kind of collectible is a subclass with a template in the spawner's list.
class ICollectible : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<ICollectible>& type);

  virtual CollectibleType Type() const = 0;
  /// Its tile was revealed. Ends with OnCollectingFinished.
  virtual void OnCollecting() = 0;
  virtual void Init(Zelkin::Tile& tile, std::shared_ptr<BaseCollectibleModel> model, IWordValidator& wordValidator);
  virtual void Enable() { Host().SetActive(true); }
  /// Takes it off its tile for good.
  virtual void Disable();
  virtual void Remove() {}
  virtual void OnWordCompleted() {}
  void Hide() { Host().SetActive(false); }

  const BaseCollectibleModel* Model() const { return _model.get(); }
  Zelkin::Tile* Tile() const { return _tile.Get(); }
  void SetTile(Zelkin::Tile* tile);
  int RemainingTries() const { return _remainingTries; }
  /// Below 0 it has no counter.
  void SetRemainingTries(int tries);

  bool SubstractTries = true;
  Engine::Event<Zelkin::Tile*> CollectionFinished;

 protected:
  virtual void UpdateTry(WordValidationResult result);
  void OnCollectingFinished();

 private:
  void Listen(bool listens);
  void WordValidated(WordValidationResult result, bool userWritten, const std::string& word);

  Engine::Ref<Engine::Label> _triesText;
  Engine::Ref<Engine::SceneObject> _triesHolder;
  Engine::Ref<CollectibleAnimator> _animator;
  IWordValidator* _wordValidator = nullptr;
  Engine::Ref<Zelkin::Tile> _tile;
  std::shared_ptr<BaseCollectibleModel> _model;
  int _remainingTries = BaseCollectibleModel::kNoTries;
};

}  // namespace Zelkin
