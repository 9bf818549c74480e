#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"
#include "game/model/words/word_data.h"

namespace Engine {
class Atlas;
class CanvasGroup;
class Image;
class Label;
class Sprite;
}  // namespace Engine

namespace Zelkin {

class BaseCollectibleModel;
class CollectibleSpawner;
class CustomTile;
class ICollectible;
class TileLetterColorController;
struct SavedTileInfo;
enum class CollectibleType;

/// Where tiles read their letters.
class ICrossedBoard {
 public:
  virtual ~ICrossedBoard() = default;
  virtual bool IsBoardTileEmpty(int row, int column) const = 0;
  virtual char16_t GetLetterOnTile(int row, int column) const = 0;
};

/// One cell of a board (template "Tile"). Its letter is hidden, then perhaps hinted, and at last found as part of a
/// word; apart from that the cell may be selected or wrong. Parts that a template leaves out are skipped.
class Tile final : public Engine::UiComponent, public Engine::IResizeListener {
 public:
  static void Describe(Engine::TypeBuilder<Tile>& type);
  using TapHandler = Engine::Callback<void(Tile&)>;

  // Set-up
  /// The spawner makes its collectibles; null where there are none.
  void Init(CollectibleSpawner* collectibleSpawner, int row, int column, TapHandler onTileSelected,
            Engine::Color hintedLetterColor, std::shared_ptr<const CustomTile> skin, const ICrossedBoard& crossedBoard);
  /// A copy of a board tile that takes no taps, for typing into.
  void InitForPreview(const Tile& source, bool isActiveSfx);
  /// A sample of a skin.
  void InitForShowingCustomTile(std::shared_ptr<const CustomTile> skin, bool changeLetter);

  // State
  Zelkin::BoardPosition BoardPosition;
  bool MarkedForReveal = false;  // a reveal is under way or over; hints pass the tile by
  bool AwaitsLetter = false;     // a free letter will come, unless a hint is quicker
  bool RevealedCorrect = false;
  std::shared_ptr<const CustomTile> Customization;
  Engine::Color letterHinted, letterWrong;
  Engine::Ref<Engine::RectTransform> FxContainer;
  /// Raised whenever the letter becomes visible.
  Engine::Event<Tile&> OnTileRevealed;

  /// What it shows or will show.
  const std::string& Letter() const;
  void SetLetter(std::string letter);
  Engine::Label& Label() const;
  Engine::Vec3 Center() const { return Transform().Position(); }
  int Number() const { return _shownNumber; }
  /// Stands in an empty cell to keep a grid in shape; it counts as no tile in runs, taps, hints and collectibles.
  bool IsBlank() const { return _ownLetter.empty(); }
  bool IsLetterRevealed() const;
  bool IsHinted() const { return _isHinted; }
  bool IsFound() const { return _isFound; }
  /// Neither shown nor about to be.
  bool IsHidden() const { return !IsLetterRevealed() && !MarkedForReveal; }

  // The letter
  /// As a hint, without sound or reward: a collectible on it is dropped.
  void ShowLetter();
  /// As a hint, unless it is found already; its collectible is collected.
  void RevealLetter(bool isActiveSfx);
  /// As part of a found word, with sound and a pulse.
  void RevealWord();
  /// The same at once.
  void ShowWord();
  void ShowFilled() { ShowWord(); }
  /// The filled face in another player's skin, or in a colour without one.
  void ShowFilled(Engine::Color color, const CustomTile* skin);
  void HideLetter();
  /// Shows a typed letter in the place of its own.
  void FakeRevealLetter(const std::string& letter, bool correct);

  // The faces
  void SetStateTile(bool filled, bool selected, bool wrong);
  /// The selected face with its letter colour, or back to what the state says.
  void ActiveSelectedBg(bool isActive);
  void ShowSelected(bool value) { SetStateTile(_isFound, value, false); }
  /// The cursor's frame.
  void ActiveSelectedCell(bool isActive);
  void ActiveWrong(bool isActive);
  void ActiveHintedBg();
  void SetBgColor(Engine::Color color);
  std::shared_ptr<Engine::Sprite> BackgroundSprite() const;
  void SetAlpha(float alpha);
  /// Invisible, and taps pass through.
  void DisableTileView();
  void EnableTileView();
  /// It keeps its first number.
  void SetNumber(int number);
  void SetPictureBtnActive(bool active);
  void SetPictureBtnOnTop();

  // Its collectible
  ICollectible* Collectible() const { return _collectible.Get(); }
  bool HasCollectible() const { return Collectible() != nullptr; }
  /// NONE without one.
  Zelkin::CollectibleType CollectibleType() const;
  bool HasBonus() const;
  void SpawnCollectible(std::shared_ptr<BaseCollectibleModel> model);
  /// Disables the one it has and takes another, or null.
  void UpdateCollectible(ICollectible* collectible);
  /// The same without disabling the one it has.
  void TakeCollectible(ICollectible* collectible);
  void RemoveCollectible() { UpdateCollectible(nullptr); }
  void CollectCollectible();
  static void SwapCollectible(Tile& first, Tile& second);

  // Animations; those with a result return when they end
  bool IsAnimating() const { return !_sequences.empty(); }
  /// Sequences of one tile play one after another.
  void LaunchSequence(const Engine::Tween& sequence, Engine::Action onComplete = {});
  void DoRevealScaleAnimation(float delay);
  /// Blinks until its letter is revealed. One that blinks already goes on in its own time.
  void Highlight(float initialDelay);
  void AlreadyFound(WordData::WordDirection wordDirection);
  void ActiveCorrectFx(bool isActive);
  float AppearScaleAnimation(float delay);
  float DisappearAnimation(float height, float delay);
  float FadeAnimation(float endValue, float duration, float delay, Engine::Action endAction = {});

  // Input
  /// Taps go to another handler until the selection stops.
  void StartLetterSelection(TapHandler onSelected);
  void StopLetterSelection() { _onTileSelected = _onTileSelectedBackup; }
  void ButtonClicked();

  // Saving
  void UpdateTileState(SavedTileInfo& saved) const;
  void LoadTileState(const SavedTileInfo* saved);

  void OnResized() override;

 private:
  void SetUp(std::string letter, Engine::Color hintedLetterColor, std::shared_ptr<const CustomTile> skin);
  void ApplySkin(std::shared_ptr<const CustomTile> skin);
  void ApplySprite(const Engine::Ref<Engine::Image>& image, const std::string& name) const;
  void MarkFound();
  void FinalizeActivation(const std::string& letter);
  void StopHighlight();
  void FadeBackgroundOut();
  void PlayNextSequence();

  Engine::Ref<TileLetterColorController> _letter;
  Engine::Ref<Engine::Image> _background, _filled, _wrong, _selected, _selectedCell, _selectedCellOnHold, _hinted;
  Engine::Ref<Engine::Image> _correctImg;
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  Engine::Ref<Engine::Label> _number;
  Engine::Ref<Engine::SceneObject> _pictureImage;
  std::vector<std::shared_ptr<Engine::Atlas>> _atlas;
  float _letterSize = 0.6f, _numberSize = 0.2f;  // font sizes, in shares of its height
  Engine::Color _numberColor;                    // on the light faces; on the others it is the letter's
  float _highlightStrength = 1;                  // how far the blink goes towards the hint colour

  Engine::Ref<CollectibleSpawner> _collectibleSpawner;
  Engine::Ref<ICollectible> _collectible;
  std::string _ownLetter;
  int _shownNumber = 0;
  bool _isHinted = false, _isFound = false;
  std::vector<Engine::Tween> _sequences;  // the first one plays
  Engine::Tween _highlightSequence;
  TapHandler _onTileSelected, _onTileSelectedBackup;
};

}  // namespace Zelkin
