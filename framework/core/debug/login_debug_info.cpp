/*
 * Keeps one debug text per topic and hands the whole list to its handlers at each change. It also
 * creates a UI from a template, at most one at a time, and destroys it when the game was loaded.
 */
#include "framework/core/debug/login_debug_info.h"

#include "framework/core/appevents/app_events.h"
#include "framework/core/debug/login_debug_info_ui.h"

namespace Veltrane {

void LoginDebugInfo::Describe(Engine::TypeBuilder<LoginDebugInfo>& type) {
  type.Required(&LoginDebugInfo::_appEvents);
}

void LoginDebugInfo::CreateUI() {
  if (!_loginDebugInfoUiTemplate || _loginDebugInfoUi) return;
  _loginDebugInfoUi = &Engine::Instantiate(*_loginDebugInfoUiTemplate);
  const Engine::Action destroy = Engine::Method<&LoginDebugInfo::DestroyUI>(this);
  _appEvents->GameWasLoaded().Remove(destroy);  // left from the load before a restart
  _appEvents->GameWasLoaded().Add(destroy);
}

void LoginDebugInfo::DestroyUI() {
  if (_loginDebugInfoUi) Engine::Destroy(&_loginDebugInfoUi->Host());
  _loginDebugInfoUi = nullptr;
}

void LoginDebugInfo::AddDebugInfosChanged(Handler handler) {
  _debugInfosChanged += handler;
  // A late handler gets the current list at once rather than at the next change.
  handler(_debugInfos);
}

void LoginDebugInfo::AddDebugInfo(const std::string& topic, std::optional<std::string> info) {
  // The size before insertion is the new topic's index: two topics get 0 and 1, and repeating the
  // first replaces entry 0.
  const auto [entry, isNew] = _debugTopics.try_emplace(topic, _debugInfos.size());
  if (isNew) _debugInfos.emplace_back();
  _debugInfos[entry->second] = std::move(info);
  _debugInfosChanged.Raise(_debugInfos);
}

}  // namespace Veltrane
