/*
 * Maps the tutorial records to the keys of their config files and finds a tutorial by its name.
 * The Describe functions tie each key to a member, so changing a key here changes what the files
 * must contain. GetItem searches the manager config that the services supply at that moment, and
 * keeps nothing between calls.
 */
#include "framework/tutorial/tutorial_config.h"

#include "framework/core/services/services.h"

namespace Veltrane {

void TutorialStepConfig::Describe(Engine::TypeBuilder<TutorialStepConfig>& type) {
  type.Field("name", &TutorialStepConfig::Name)
      .Field("checkpoint", &TutorialStepConfig::IsCheckpoint)
      .Field("enabled", &TutorialStepConfig::Enabled)
      .Field("action", &TutorialStepConfig::Action);
}

// A disabled step named "Swipe" gives "DISABLED Swipe : " followed by the short class name of its
// action. Without an action the label ends after the colon.
std::string TutorialStepConfig::StepsListName() const {
  const Engine::Object* action = Engine::Identity(Action.get());
  return Engine::Format("{0}{1} : {2}", Enabled ? "" : "DISABLED ", Name,
                        action ? Engine::Type::Of(*action).ShortName() : "");
}

void TutorialObserverConfig::Describe(Engine::TypeBuilder<TutorialObserverConfig>& type) {
  // Wraps the short form: {"class": "X"} becomes {"observer": {"class": "X"}}. Without a "class"
  // key at the top the result is nullopt, which stands for the full form.
  type.Field("observer", &TutorialObserverConfig::Observer).Short([](const Engine::Json& json) {
    return json.Find("class") ? std::optional(Engine::Json(Engine::Json::Members{{"observer", json}})) : std::nullopt;
  });
}

void TutorialConfig::Describe(Engine::TypeBuilder<TutorialConfig>& type) {
  type.Base<BaseConfig>()
      .Field("name", &TutorialConfig::TutorialName)
      .Field("enabled", &TutorialConfig::Enabled)
      .Field("repeatable", &TutorialConfig::Repeatable)
      .Field("forceSyncAtStart", &TutorialConfig::ForceSyncAtStart)
      .Field("disableStateSyncing", &TutorialConfig::DisableStateSyncing)
      .Field("trigger", &TutorialConfig::Trigger)
      .Field("steps", &TutorialConfig::Steps)
      .Field("observers", &TutorialConfig::Observers);
}

void TutorialManagerConfig::Describe(Engine::TypeBuilder<TutorialManagerConfig>& type) {
  type.Base<BaseConfig>()
      .Field("tutorials", &TutorialManagerConfig::Tutorials)
      .Field("saveCompletedTutorials", &TutorialManagerConfig::SaveCompletedTutorials)
      .Field("saveTutorialCheckpoints", &TutorialManagerConfig::SaveTutorialCheckpoints)
      .Field("observers", &TutorialManagerConfig::Observers);
}

// Null when there is no source, no config or no match. Null entries are skipped, and of two
// tutorials with the same name the first is found. The config keeps ownership of the result.
TutorialConfig* ITutorialConfigReference::GetItem(const std::string& id) const {
  const auto* source = Services::Get().Resolve<ITutorialManagerConfigSource>();
  const TutorialManagerConfig* config = source ? source->TutorialManagerConfig() : nullptr;
  if (!config) return nullptr;
  const auto found = std::ranges::find_if(config->Tutorials, [&](auto& one) { return one && one->GetId() == id; });
  return found == config->Tutorials.end() ? nullptr : found->get();
}

}  // namespace Veltrane
