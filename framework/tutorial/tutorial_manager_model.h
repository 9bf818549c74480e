#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/util/collections/enjin_serialized_dictionary.h"

namespace Veltrane {

/// Which tutorials the player has completed, and where interrupted ones resume.
class ITutorialManagerModel {
 public:
  virtual ~ITutorialManagerModel() = default;
  virtual bool HasCompletedTutorial(const std::string& name) const = 0;
  virtual void AddCompletedTutorial(const std::string& name) = 0;
  /// False when it was not listed.
  virtual bool RemoveCompletedTutorial(const std::string& name) = 0;
  /// The name of the last checkpoint step reached.
  virtual std::optional<std::string> GetTutorialCheckpoint(const std::string& name) const = 0;
  virtual void SetTutorialCheckpoint(const std::string& name, std::optional<std::string> checkpoint) = 0;
};

class ITutorialManagerModelSource {
 public:
  virtual ~ITutorialManagerModelSource() = default;
  /// Null while no player is loaded. It goes with its player: ask again instead of keeping it.
  virtual ITutorialManagerModel* TutorialManagerModel() = 0;
};

/// A record for the game's player model.
class TutorialManagerModel final : public ITutorialManagerModel {
 public:
  static void Describe(Engine::TypeBuilder<TutorialManagerModel>& type);

  bool HasCompletedTutorial(const std::string& name) const override;
  void AddCompletedTutorial(const std::string& name) override;
  bool RemoveCompletedTutorial(const std::string& name) override;
  std::optional<std::string> GetTutorialCheckpoint(const std::string& name) const override;
  void SetTutorialCheckpoint(const std::string& name, std::optional<std::string> checkpoint) override;

 private:
  std::vector<std::string> _completedTutorials;
  EnjinSerializedDictionary<std::string, std::optional<std::string>> _tutorialCheckpoints;
};

}  // namespace Veltrane
