/*
 * Runs the look and state of one board cell: its letter, faces, number, tap and collectible. The
 * three Init methods go through SetUp, which clears the state, applies the skin and hides the
 * letter. Later calls reveal, hint or select the cell; _isFound and _isHinted remember what it is,
 * so that the right face returns when a selection ends. Reveals pass through FinalizeActivation,
 * which raises OnTileRevealed. UpdateTileState and LoadTileState carry the state to and from a
 * saved level.
 */
#include "game/board/tiles/tile.h"

#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "game/board/tiles/collectible.h"
#include "game/board/tiles/collectible_spawner.h"
#include "game/board/tiles/tile_letter_color_controller.h"
#include "game/model/progress/saved_level_model.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

namespace {

// Parts shown through this may be absent from a template. _letter is used unchecked and must be
// there.
template <class Part>
void ShowPart(const Engine::Ref<Part>& part, bool isShown) {
  if (part) part->Host().SetActive(isShown);
}

}  // namespace

void Tile::Describe(Engine::TypeBuilder<Tile>& type) {
  type.Base<UiComponent>()
      .Field("letter", &Tile::_letter)
      .Field("background", &Tile::_background)
      .Field("filled", &Tile::_filled)
      .Field("wrong", &Tile::_wrong)
      .Field("selected", &Tile::_selected)
      .Field("selectedCell", &Tile::_selectedCell)
      .Field("selectedCellOnHold", &Tile::_selectedCellOnHold)
      .Field("hinted", &Tile::_hinted)
      .Field("correctImg", &Tile::_correctImg)
      .Field("canvasGroup", &Tile::_canvasGroup)
      .Field("fxContainer", &Tile::FxContainer)
      .Field("number", &Tile::_number)
      .Field("pictureImage", &Tile::_pictureImage)
      .Field("atlas", &Tile::_atlas)
      .Field("letterSize", &Tile::_letterSize)
      .Field("numberSize", &Tile::_numberSize)
      .Field("numberColor", &Tile::_numberColor)
      .Field("highlightStrength", &Tile::_highlightStrength)
      .Operation("ButtonClicked", &Tile::ButtonClicked);
}

void Tile::Init(CollectibleSpawner* collectibleSpawner, int row, int column, TapHandler onTileSelected,
                Engine::Color hintedLetterColor, std::shared_ptr<const CustomTile> skin,
                const ICrossedBoard& crossedBoard) {
  _collectibleSpawner = collectibleSpawner;
  BoardPosition = {row, column};
  _onTileSelected = std::move(onTileSelected);
  SetUp(crossedBoard.IsBoardTileEmpty(row, column) ? "" : Engine::ToUtf8(crossedBoard.GetLetterOnTile(row, column)),
        hintedLetterColor, std::move(skin));
}

// Copies another tile's letter, skin and number, and lets touches through. It takes _ownLetter
// because the text on show may be a letter from FakeRevealLetter. The number has to follow SetUp,
// which clears it.
void Tile::InitForPreview(const Tile& source, bool isActiveSfx) {
  BoardPosition = source.BoardPosition;
  _canvasGroup->BlocksRaycasts = false;
  SetUp(source._ownLetter, source.letterHinted, source.Customization);
  if (source.Number() > 0) SetNumber(source.Number());
  if (source.MarkedForReveal) RevealLetter(isActiveSfx);
  SetStateTile(source.MarkedForReveal, false, false);
}

void Tile::InitForShowingCustomTile(std::shared_ptr<const CustomTile> skin, bool changeLetter) {
  SetUp(changeLetter ? "W" : Letter(), letterHinted, std::move(skin));
  ShowWord();
}

void Tile::SetUp(std::string letter, Engine::Color hintedLetterColor, std::shared_ptr<const CustomTile> skin) {
  letterHinted = skin ? skin->LetterColorHinted() : hintedLetterColor;
  letterWrong = CustomTile::LetterColorWrong();
  MarkedForReveal = AwaitsLetter = RevealedCorrect = _isHinted = _isFound = false;
  // The list is emptied before the sequences complete, so a completion that changes _sequences
  // can't disturb this loop.
  for (const Engine::Tween& sequence : std::exchange(_sequences, {})) sequence.Complete();
  ApplySkin(std::move(skin));
  SetLetter(std::move(letter));
  _shownNumber = 0;
  ShowPart(_number, false);
  HideLetter();
  OnResized();
}

// The letter gets only a raw pointer; Customization holds the shared ownership and is therefore
// set first.
void Tile::ApplySkin(std::shared_ptr<const CustomTile> skin) {
  Customization = std::move(skin);
  _letter->Init(Customization.get());
  if (!Customization) return;
  ApplySprite(_background, Customization->ImageBackground());
  ApplySprite(_filled, Customization->ImageFilled());
  ApplySprite(_wrong, Customization->ImageWrong());
  ApplySprite(_hinted, Customization->ImageHinted());
  ApplySprite(_selected, Customization->ImageSelected());
  ApplySprite(_selectedCellOnHold, Customization->ImageSelected());
  ApplySprite(_selectedCell, Customization->ImageOnHoldGlow());
}

void Tile::ApplySprite(const Engine::Ref<Engine::Image>& image, const std::string& name) const {
  if (image && !name.empty()) Veltrane::TextureLoadManager::LoadTextureIfNoDefault(name, *image, _atlas);
}

// Font sizes are shares of the tile's height: with _letterSize at 0.5, a tile 80 high gets size
// 40. A height of 0 is skipped, which keeps the former size.
void Tile::OnResized() {
  const float height = RectTransform().Height();
  if (height <= 0) return;
  _letter->SetFontSize(height * _letterSize);
  if (_number) _number->SetFontSize(height * _numberSize);
}

const std::string& Tile::Letter() const {
  return Label().Text();
}

// _ownLetter is the letter that belongs here. The label may show another one after
// FakeRevealLetter, until ShowLetter or RevealLetter puts this one back.
void Tile::SetLetter(std::string letter) {
  _ownLetter = std::move(letter);
  _letter->SetText(_ownLetter);
}

Engine::Label& Tile::Label() const {
  return _letter->Label();
}

// There is no separate flag: the active state of the letter's object, set by FinalizeActivation
// and cleared by HideLetter, is the record.
bool Tile::IsLetterRevealed() const {
  return _letter->Host().IsActiveSelf();
}

// The event comes last, so listeners find the letter on show. ShowLetter and RevealLetter deal
// with the collectible only afterwards, so listeners still find it on the tile.
void Tile::FinalizeActivation(const std::string& letter) {
  StopHighlight();
  _letter->SetText(letter);
  _letter->Host().SetActive(true);
  _letter->SetAlpha(1);
  OnTileRevealed.Raise(*this);
}

// The quiet way to show a letter: no sound, and the collectible is removed where RevealLetter
// collects it. A letter not yet found counts as hinted from here on.
void Tile::ShowLetter() {
  if (!_isFound) {
    _isHinted = true;
    _letter->ShowHinted();
  }
  FinalizeActivation(_ownLetter);
  RemoveCollectible();
}

void Tile::RevealLetter(bool isActiveSfx) {
  // A found letter may be in the selected look, and a filled one need not be found
  _isHinted = !_isFound && _letter->State() != TileLetterColorController::LetterState::Filled;
  if (_isHinted) _letter->ShowHinted();
  ShowPart(_hinted, _isHinted);
  RevealedCorrect = true;
  FinalizeActivation(_ownLetter);
  CollectCollectible();
  if (isActiveSfx) Engine::Sounds::Get().Play(AudioIds::kBtnClose, 0.6f);  // a word reveals several at once
}

// The flags are set before ActiveSelectedBg, which picks the face from them: with _isFound true it
// ends on the filled face, otherwise it would return to the empty one.
void Tile::MarkFound() {
  _isFound = RevealedCorrect = true;
  _isHinted = false;
  ActiveSelectedCell(false);
  ActiveSelectedBg(false);
}

void Tile::RevealWord() {
  // Read before MarkFound, which hides the background.
  const bool wasEmpty = _background && _background->Host().IsActiveSelf();
  MarkFound();
  RevealLetter(true);
  DoRevealScaleAnimation(0);
  if (wasEmpty) FadeBackgroundOut();
}

// MarkFound goes first, or ShowLetter would record the letter as a hint.
void Tile::ShowWord() {
  MarkFound();
  ShowLetter();
}

// With a picture from the skin the face keeps the default colour; without one it is tinted with
// the given colour. _isFound stays as it is, so ending a selection on a tile not yet found brings
// back the empty face.
void Tile::ShowFilled(Engine::Color color, const CustomTile* skin) {
  StopHighlight();
  const std::string face = skin ? skin->ImageFilled() : "";
  if (!face.empty()) {
    _letter->Init(skin);
    _letter->ShowFilled();
  }
  if (_filled) {
    using Veltrane::TextureLoadManager;
    _filled->Color = face.empty() ? color : Engine::Color();
    if (face.empty()) {
      // Stops a picture requested earlier from arriving on the tinted face.
      TextureLoadManager::Cancel(*_filled);
    } else if (!TextureLoadManager::LoadTextureIfNoDefault(face, *_filled, _atlas)) {
      TextureLoadManager::LoadTexture(face, *_filled);
    }
  }
  SetStateTile(true, false, false);
}

void Tile::HideLetter() {
  ShowPart(_filled, false);
  ShowPart(_background, true);
  SetBgColor({});
  // The look is reset although the letter is about to be hidden, because RevealLetter doesn't
  // count a letter in the Filled look as a hint.
  _letter->ShowHinted();
  _letter->Host().SetActive(false);
}

// Shows a letter that need not be the tile's own, and leaves _ownLetter, RevealedCorrect and the
// collectible alone. The wrong colour is set after ShowHinted so that it prevails.
void Tile::FakeRevealLetter(const std::string& letter, bool correct) {
  MarkedForReveal = false;
  if (!_isFound) _letter->ShowHinted();
  if (!correct) _letter->SetColor(letterWrong);
  SetStateTile(false, false, !correct);
  FinalizeActivation(letter);
}

// Selected and wrong both outrank filled: (true, true, false) shows only the selected face. With
// all three false the empty background shows.
void Tile::SetStateTile(bool filled, bool selected, bool wrong) {
  ShowPart(_filled, filled && !selected && !wrong);
  ShowPart(_background, !filled && !selected && !wrong);
  ShowPart(_selected, selected);
  ShowPart(_wrong, wrong);
}

void Tile::ActiveSelectedBg(bool isActive) {
  SetStateTile(_isFound, isActive, false);
  ShowPart(_hinted, _isHinted && !isActive);
  if (isActive) {
    _letter->ShowSelected();
  } else if (_isFound) {
    _letter->ShowFilled();
  } else {
    _letter->ShowHinted();
  }
  // Must follow the change of the letter's look, since the number copies the letter's top left
  // colour while selected or found.
  if (_number) _number->Color = isActive || _isFound ? Label().Look.Color.TopLeft : _numberColor;
}

void Tile::ActiveSelectedCell(bool isActive) {
  ShowPart(_selectedCell, isActive);
}

void Tile::ActiveWrong(bool isActive) {
  ShowPart(_wrong, isActive);
  _letter->SetColor(letterWrong);
  if (isActive) Engine::Sounds::Get().Play(AudioIds::kSfxNegative);
}

// A found tile can't become a hint again.
void Tile::ActiveHintedBg() {
  if (_isFound) return;
  _isHinted = true;
  ShowPart(_hinted, true);
}

void Tile::SetBgColor(Engine::Color color) {
  if (_background) _background->Color = color;
}

std::shared_ptr<Engine::Sprite> Tile::BackgroundSprite() const {
  return _background ? _background->Sprite : nullptr;
}

void Tile::SetAlpha(float alpha) {
  _canvasGroup->Alpha = alpha;
}

// Alpha alone would leave an invisible tile that still catches touches, so both are switched
// together.
void Tile::DisableTileView() {
  SetAlpha(0);
  _canvasGroup->BlocksRaycasts = false;
}

void Tile::EnableTileView() {
  SetAlpha(1);
  _canvasGroup->BlocksRaycasts = true;
}

// The first number stays until SetUp clears it: 3 followed by 5 leaves 3.
void Tile::SetNumber(int number) {
  if (!_number || _shownNumber != 0) return;
  _shownNumber = number;
  if (!_isFound) _number->Color = _numberColor;
  _number->SetText(Engine::ToText(number));
  ShowPart(_number, true);
}

void Tile::SetPictureBtnActive(bool active) {
  if (_pictureImage) _pictureImage->SetActive(active);
}

void Tile::SetPictureBtnOnTop() {
  if (_pictureImage) _pictureImage->Transform().SetAsLastSibling();
}

CollectibleType Tile::CollectibleType() const {
  return _collectible ? _collectible->Type() : CollectibleType::NONE;
}

bool Tile::HasBonus() const {
  return CollectibleType() != CollectibleType::NONE;
}

// Whatever lay here is replaced even when nothing can be spawned, for want of a spawner, model or
// template; the tile is then left without a collectible.
void Tile::SpawnCollectible(std::shared_ptr<BaseCollectibleModel> model) {
  UpdateCollectible(_collectibleSpawner ? _collectibleSpawner->SpawnCollectible(std::move(model), *this) : nullptr);
}

// Sets the link in both directions but doesn't tell the former collectible, which
// UpdateCollectible does.
void Tile::TakeCollectible(ICollectible* collectible) {
  _collectible = collectible;
  if (collectible) collectible->SetTile(this);
}

// The new one is in place before the former is disabled, so the former's Disable finds itself
// replaced and leaves the tile alone.
void Tile::UpdateCollectible(ICollectible* collectible) {
  ICollectible* former = Collectible();
  TakeCollectible(collectible);
  if (former && former != collectible) former->Disable();
}

// The tile lets go before collecting starts, so a second reveal can't collect the same thing
// again.
void Tile::CollectCollectible() {
  if (const auto collected = std::exchange(_collectible, nullptr)) collected->OnCollecting();
}

// Exchanges only the links, and either may be null; the views are not moved on the screen here.
void Tile::SwapCollectible(Tile& first, Tile& second) {
  ICollectible* moved = first.Collectible();
  first.TakeCollectible(second.Collectible());
  second.TakeCollectible(moved);
}

// Puts the usual handler aside. A second call before that one is restored would overwrite the
// backup with the selection's handler.
void Tile::StartLetterSelection(TapHandler onSelected) {
  _onTileSelectedBackup = std::exchange(_onTileSelected, std::move(onSelected));
}

void Tile::ButtonClicked() {
  if (!_onTileSelected) return;
  const TapHandler handler = _onTileSelected;  // it may replace itself
  handler(*this);
  Engine::Sounds::Get().Play(AudioIds::kSfxLetterSelection);
}

void Tile::UpdateTileState(SavedTileInfo& saved) const {
  // A letter that is still to come counts as there
  saved.Hidden = IsHidden() && !AwaitsLetter;
  // A tile that awaits its letter is saved with Hidden false and Hinted true, which LoadTileState
  // turns into a shown, hinted letter.
  saved.Hinted = _isHinted || AwaitsLetter || (MarkedForReveal && !IsLetterRevealed());
  saved.HasCollectible = HasCollectible();
  saved.CollectibleRemainingTries = _collectible ? _collectible->RemainingTries() : BaseCollectibleModel::kNoTries;
  if (!_collectible) return;
  saved.Type = _collectible->Type();
  if (const auto* resource = dynamic_cast<const ResourceCollectibleModel*>(_collectible->Model())) {
    saved.ResourceType = resource->ResourceType.Id();
    saved.ResourceAmount = resource->Amount;
  }
}

// Hidden is tested first and restores only the tries. Neither hidden nor hinted means found. A
// cell without an entry stays as it is.
void Tile::LoadTileState(const SavedTileInfo* saved) {
  if (!saved) return;
  if (saved->Hidden) {
    if (_collectible) _collectible->SetRemainingTries(saved->CollectibleRemainingTries);
  } else if (saved->Hinted) {
    ShowLetter();
    ActiveHintedBg();
  } else {
    ShowWord();
  }
}

}  // namespace Zelkin
