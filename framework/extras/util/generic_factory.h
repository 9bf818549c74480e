#pragma once

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <vector>

namespace Veltrane {

/// Creates a C from a supported model.
template <class M, class C>
class IGenericFactory {
 public:
  virtual ~IGenericFactory() = default;
  virtual bool SupportsModel(const M& model) const = 0;
  virtual C Create(const M& model) = 0;

  std::vector<C> CreateMultiple(const std::vector<M>& models) {
    std::vector<C> made;
    for (const M& model : models) made.push_back(Create(model));
    return made;
  }
};

/// Delegates each model to the first factory that supports it.
template <class M, class C>
class FamilyGenericFactory final : public IGenericFactory<M, C> {
 public:
  using Factory = std::shared_ptr<IGenericFactory<M, C>>;

  explicit FamilyGenericFactory(const std::vector<Factory>& factories = {}) {
    for (const Factory& factory : factories) Add(factory);
  }

  /// Duplicates are ignored.
  void Add(Factory factory) {
    if (!factory) throw std::invalid_argument("factory");
    if (std::find(_factories.begin(), _factories.end(), factory) == _factories.end()) {
      _factories.push_back(std::move(factory));
    }
  }
  Factory GetSpecificFactory(const M& model) const {
    const auto found = std::find_if(_factories.begin(), _factories.end(),
                                    [&](const Factory& factory) { return factory->SupportsModel(model); });
    return found == _factories.end() ? nullptr : *found;
  }

  bool SupportsModel(const M& model) const override { return GetSpecificFactory(model) != nullptr; }
  C Create(const M& model) override {
    const Factory factory = GetSpecificFactory(model);
    if (!factory) throw std::logic_error("Could not find any factory that supports this model");
    return factory->Create(model);
  }

 private:
  std::vector<Factory> _factories;
};

}  // namespace Veltrane
