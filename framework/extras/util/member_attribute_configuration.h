#pragma once

#include <algorithm>
#include <any>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/object/text.h"
#include "engine/object/type.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Rewrites members that carry a mark of type A.
template <class A>
class IMemberAttributeObserver : public IDisposable {
 public:
  virtual bool Supports(const void* value, const Engine::Type& type, const A& mark) const = 0;
  virtual void Apply(void* value, const Engine::Type& type, const A& mark) = 0;
  virtual std::shared_ptr<IMemberAttributeObserver> Clone() const = 0;
};

/// An observer for members of exactly type T.
template <class T, class A>
class BaseMemberAttributeObserver : public IMemberAttributeObserver<A> {
 public:
  bool Supports(const void*, const Engine::Type& type, const A&) const override { return type.Id == typeid(T); }
  void Apply(void* value, const Engine::Type& type, const A& mark) override {
    if (type.Id != typeid(T)) {
      throw std::logic_error(Engine::Format("Argument needs to be of type {0}", Engine::NameOf<T>()));
    }
    T& member = *static_cast<T*>(value);
    member = ApplyType(member, mark);
  }
  void Dispose() override {}

 protected:
  /// The new value of the member.
  virtual T ApplyType(const T& value, const A& mark) = 0;
};

/// Passes every marked member of an object to an observer that supports it. Equal marks share one observer, cloned from
/// the first matching prototype.
///
///   type.Field("_greeting", &Letter::_greeting, Translated{"en"});  // in the object's description
///   translations.AddObserver(std::make_shared<TextTranslator>());   // a BaseMemberAttributeObserver for texts
///   translations.Apply(letter);
template <class A>
class MemberAttributeConfiguration final : public IDisposable {
 public:
  using Observer = std::shared_ptr<IMemberAttributeObserver<A>>;

  explicit MemberAttributeConfiguration(std::vector<Observer> prototypes = {}) : _prototypes(std::move(prototypes)) {}

  void AddObserver(Observer observer) {
    if (!observer) throw std::invalid_argument("observer");
    if (std::find(_prototypes.begin(), _prototypes.end(), observer) == _prototypes.end()) {
      _prototypes.push_back(std::move(observer));
    }
  }

  /// Covers the fields of the object's own class, not inherited ones.
  template <class T>
  void Apply(T& object) {
    const Engine::Type* type = &Engine::Type::Of<T>();
    void* owner = &object;
    if (const Engine::Object* identity = Engine::Identity(&object)) {
      type = &Engine::Type::Described(*identity);
      owner = type->Address(const_cast<Engine::Object*>(identity));
    }
    for (const Engine::Type::Field& field : type->Fields) {
      for (const std::any& mark : field.Marks) {
        if (const A* wanted = std::any_cast<A>(&mark)) Apply(field.Slot(owner), field.Of(), *wanted);
      }
    }
  }

  void Apply(void* value, const Engine::Type& type, const A& mark) {
    const auto known = std::find_if(_observers.begin(), _observers.end(),
                                    [&](const auto& observer) { return observer.first == mark; });
    if (known != _observers.end()) return known->second->Apply(value, type, mark);
    for (const Observer& prototype : _prototypes) {
      if (!prototype->Supports(value, type, mark)) continue;
      return _observers.emplace_back(mark, prototype->Clone()).second->Apply(value, type, mark);
    }
    throw std::logic_error(Engine::Format("Could not find any way to manage object of type '{0}'.", type.Name));
  }

  void Dispose() override {
    for (const Observer& prototype : std::exchange(_prototypes, {})) prototype->Dispose();
    for (const auto& [mark, observer] : std::exchange(_observers, {})) observer->Dispose();
  }

 private:
  std::vector<Observer> _prototypes;
  std::vector<std::pair<A, Observer>> _observers;
};

}  // namespace Veltrane
