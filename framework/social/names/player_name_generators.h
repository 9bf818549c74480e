/*
 * Declares two ways to name a player: drawing a given name, or building one from the letter
 * sequences of the given names. Both adapt a general generator to IPlayerNameGenerator.
 */
#pragma once

#include "engine/object/type.h"
#include "framework/social/names/list_generator.h"
#include "framework/social/names/markov_generator.h"
#include "framework/social/names/string_generator.h"

namespace Veltrane {

/// One of the given names.
class ListPlayerNameGenerator final : public Engine::Object,
                                      public ListGenerator<std::string>,
                                      public IPlayerNameGenerator {
 public:
  // Describes nothing, as the names come in through the constructor.
  static void Describe(Engine::TypeBuilder<ListPlayerNameGenerator>&) {}

  using ListGenerator::ListGenerator;
  // One override serves both bases, since each declares a virtual Generate with this signature.
  std::optional<std::string> Generate() override { return ListGenerator::Generate(); }
};

/// A new name that sounds like the given ones; never an empty one.
class MarkovPlayerNameGenerator final : public Engine::Object,
                                        public MarkovGenerator<std::u16string, char16_t>,
                                        public IPlayerNameGenerator {
 public:
  static void Describe(Engine::TypeBuilder<MarkovPlayerNameGenerator>&) {}

  explicit MarkovPlayerNameGenerator(const std::vector<std::string>& names);
  std::optional<std::string> Generate() override;

 private:
  // An empty name in the training list lets a walk end at once. Rejecting that makes the base walk
  // again, up to its limit.
  bool IsValid(const std::u16string& phrase) const override { return !phrase.empty(); }
};

}  // namespace Veltrane
