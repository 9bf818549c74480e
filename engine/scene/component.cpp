/*
 * Moves a component through its life: services, awake, then enabled and disabled as its object and
 * its own switch change. Refresh is the centre: it compares the wanted state with _isRunning and
 * calls the hook that closes the gap. Inject runs before the first hook, and a failure there keeps
 * the component asleep for good.
 */
#include "engine/scene/component.h"

#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/scene/call_hook.h"
#include "engine/scene/scene.h"

namespace Engine {

void Component::Describe(TypeBuilder<Component>& type) {
  type.Field("enabled", &Component::_enabled);
}

Transform& Component::Transform() const {
  return _host->Transform();
}

bool Component::IsActiveAndEnabled() const {
  return _enabled && _host && _host->IsActive();
}

void Component::SetEnabled(bool enabled) {
  _enabled = enabled;
  if (_host) Refresh();
}

void Component::Inject() {
  if (_isInjected) return;
  const Type& type = Type::Of(*this);
  // Nothing is marked yet, so a later call outside a template can still fill in the services.
  if (type.WantsServices && _host->IsTemplate()) return;
  _isInjected = true;
  if (!type.WantsServices) return;
  try {
    Type::Described(*this);  // without it, the services that a base declares would stay empty
    // With InjectServices set, that function does the whole job. Without it, optional dependencies
    // are passed over and the first required one throws.
    if (const auto& inject = Scenes::Get().InjectServices) return inject(*this);
    for (const Type* level = &type; level; level = level->Base) {
      for (const Type::Dependency& dependency : level->Dependencies) {
        if (!dependency.Required) continue;
        throw std::logic_error(
            Format("{0} needs {1}, but there are no services", type.Name, dependency.Service->Name()));
      }
    }
  } catch (...) {
    _isIncomplete = true;
    Console::Exception(std::current_exception(), this);
  }
}

void Component::Refresh() {
  // While OnAwake runs, a SetEnabled in it only sets the flag; the check after the hook then
  // decides once.
  if (_isEnding || _isWaking || _isIncomplete) return;
  if (_host->IsActive() && !_isAwake) {
    Inject();
    if (_isIncomplete) return;
    _isAwake = _isWaking = true;
    Call(&Component::OnAwake);
    _isWaking = false;
  }
  const bool runs = IsActiveAndEnabled() && _isAwake;  // asked anew: the hook may have changed it
  if (runs == _isRunning) return;
  // Set before the hook: if OnEnable switches the component off, the nested Refresh sees it
  // running and calls OnDisable.
  _isRunning = runs;
  if (runs) {
    Scenes::Get().Track(*this);
    Call(&Component::OnEnable);
  } else {
    Call(&Component::OnDisable);
  }
}

std::string Component::LogContext() const {
  const std::string name(Type::Of(*this).ShortName());
  return _host && !IsDestroyed() ? name + " at " + _host->LogContext() : name;
}

Routine Component::StartCoroutine(Routine routine) {
  return Routines::Get().Start(std::move(routine), this);
}
void Component::StopCoroutine(const Routine& routine) {
  Routines::Get().Stop(routine);
}
void Component::StopAllCoroutines() {
  Routines::Get().StopAll(this);
}

template const Type& Type::Of<Component>();

}  // namespace Engine
