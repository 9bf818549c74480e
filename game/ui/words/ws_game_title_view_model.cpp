/*
 * Shows the game title, either at once or with a flight in which it appears large in the middle,
 * fades away and is put back in its place. StartFlight runs the flight as a coroutine, and
 * EndFlight stops it and restores the label. The saved place is shared by both: it is set only
 * between the start of a flight and PutBack.
 */
#include "game/ui/words/ws_game_title_view_model.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/platform/locale/text/localized_text_mesh.h"

namespace Zelkin {

void WSGameTitleViewModel::Describe(Engine::TypeBuilder<WSGameTitleViewModel>& type) {
  type.Base<Component>()
      .Field("title", &WSGameTitleViewModel::_title)
      .Field("flyDuration", &WSGameTitleViewModel::TITLE_FLY_DURATION);
}

void WSGameTitleViewModel::SetTitle(const std::string& text) {
  _title->SetTextKey(text, text);
}

// Without animation a running flight is ended first and the callback comes before this returns;
// with it, the callback waits for the end of the flight.
void WSGameTitleViewModel::SetTitle(const std::string& text, bool isAnimate, Engine::Action callback) {
  SetTitle(text);
  animationCallback = callback;
  if (isAnimate) return StartFlight(false);
  EndFlight();
  callback();
}

void WSGameTitleViewModel::SetTitleText(const std::string& text) {
  _title->SetTextValue(text);
}

void WSGameTitleViewModel::TransitionInWithoutFadeOut(Engine::Action callback) {
  animationCallback = std::move(callback);
  StartFlight(true);
}

void WSGameTitleViewModel::TransitionOut() {
  StopCoroutine(_flight);  // it would bring the title back
  Engine::FadeTo(_title->Label(), 0, 0.5f);
}

// A time of 0 selects the default duration and also drops the delay: FadeIn(0, 2) starts at once.
void WSGameTitleViewModel::FadeIn(float animTime, float delay) {
  _title->Label().SetAlpha(0);
  const bool isDefault = animTime == 0;
  Engine::FadeTo(_title->Label(), 1, isDefault ? TITLE_FLY_DURATION : animTime).SetDelay(isDefault ? 0 : delay);
}

void WSGameTitleViewModel::StartFlight(bool endsVisible) {
  // A flight still under way must put the label back first, or the new one would save the middle
  // of the screen as its resting place.
  EndFlight();
  _flight = Engine::Routines::Get().Start(TransitionIn(endsVisible));
}

void WSGameTitleViewModel::EndFlight() {
  StopCoroutine(_flight);
  PutBack();
}

void WSGameTitleViewModel::PutBack() {
  _leaving.Complete();  // it must not move the label once that is back
  // Emptying the place as it is read lets PutBack be called at any time: without a flight, or a
  // second time, it moves nothing.
  const std::optional<Place> place = std::exchange(_place, std::nullopt);
  if (!place) return;
  Engine::RectTransform& rect = _title->Label().RectTransform();
  rect.SetAnchors(place->AnchorMin, place->AnchorMax);
  rect.SetSizeDelta(place->Size);
  rect.SetAnchoredPosition(place->Position);
}

Engine::Routine WSGameTitleViewModel::TransitionIn(bool endsVisible) {
  Engine::Label& label = _title->Label();
  Engine::RectTransform& rect = label.RectTransform();
  // Saved before the first change below, as PutBack has no other record of the layout.
  _place = {rect.AnchorMin(), rect.AnchorMax(), rect.SizeDelta(), rect.AnchoredPosition()};

  rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  rect.SetSizeDelta({800, 800});
  rect.SetPosition({0, 0, rect.Position().Z});
  Engine::FadeTo(label, 1, 0.5f);
  co_yield Engine::Routine::Seconds{2};

  // The title sinks by 50 while it fades. The sequence is kept so that PutBack can complete it if
  // the flight is cut short.
  _leaving = Engine::Sequence()
                 .Append(Engine::FadeTo(label, 0, TITLE_FLY_DURATION))
                 .Join(Engine::LocalMoveYTo(rect, rect.LocalPosition().Y - 50, TITLE_FLY_DURATION));
  co_yield Engine::Routine::Seconds{TITLE_FLY_DURATION};
  PutBack();
  // Only TransitionInWithoutFadeOut asks for this; after an animated SetTitle the label is back in
  // its place but faded out.
  if (endsVisible) co_yield Engine::FadeTo(label, 1, TITLE_FLY_DURATION);
  // A copy is called, because the callback may set another title and so replace the member while
  // it runs.
  Engine::Action{animationCallback}();
}

}  // namespace Zelkin
