/*
 * Copies a label template under a parent, formats the signed amounts for such labels, and has each
 * floater schedule the end of its own object when it awakes.
 */
#include "framework/economy/views/floater.h"

#include "engine/scene/scene_object.h"
#include "framework/economy/views/basic_economy_item_view.h"

namespace Veltrane {

void Floater::Describe(Engine::TypeBuilder<Floater>& type) {
  type.Base<Engine::Component>().Field("lifetime", &Floater::_lifetime);
}

Engine::Label& Floater::Spawn(const Engine::Label& prefab, Engine::Transform& parent, std::string text) {
  Engine::Label& label = Engine::Instantiate(prefab, &parent);
  label.SetText(std::move(text));
  return label;
}

std::string Floater::SignedAmount(std::int64_t amount) {
  // Only the plus is added here: 0 gets no sign, and the minus of a negative amount has to come
  // from FormatAmount.
  return (amount > 0 ? "+" : "") + FormatAmount(amount);
}

void Floater::OnAwake() {
  Engine::Destroy(&Host(), _lifetime);
}

}  // namespace Veltrane
