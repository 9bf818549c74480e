#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/event.h"
#include "engine/object/json.h"
#include "engine/object/type.h"

namespace Engine {

/// One handler that a template binds to an event: an operation of an object, with at most one constant.
class BoundCall {
 public:
  static void Describe(TypeBuilder<BoundCall>& type);
  BoundCall() = default;
  /// Throws RecordError when the object has no such operation, or it takes no such value.
  BoundCall(Object& target, std::string operation, Json with = {})
      : _target(&target), _operation(std::move(operation)), _with(std::move(with)) {
    Check();
  }

  /// Throws RecordError when its event gives no value that the operation can take.
  void CheckValue(const Type* given) const;
  /// `value` is the event's own, of that type, or null: an operation that takes one gets it when no constant was set.
  void Run(const void* value, const Type* valueType) const;

 private:
  void Check();

  Ref<Object> _target;
  std::string _operation;
  Json _with;  // the constant as it was written
  std::shared_ptr<void> _constant;
};

/// An event with handlers bound in a template as well as in code.
///
/// In a template: "click": "@/Shop.OnClose", or {"call": "@/Pager.GoTo", "with": 2}, or a list of these. In code it is
/// an Event; Clear removes only the handlers added in code.
template <class... Args>
class DesignerEvent : public Event<Args...> {
 public:
  static_assert(sizeof...(Args) <= 1, "A template's handler may be given one value at most");

  static void Describe(TypeBuilder<DesignerEvent>& type) {
    type.Field("calls", &DesignerEvent::_calls).Short(&ExpandCalls).AfterRead(&DesignerEvent::Check);
  }

  void Raise(Args... args) const {
    FirstFailure failure;
    for (const BoundCall& call : _calls) {
      failure.Guard([&] {
        if constexpr (sizeof...(Args) == 0) {
          call.Run(nullptr, nullptr);
        } else {
          (call.Run(&args, &Type::Of<std::remove_cvref_t<Args>>()), ...);
        }
      });
    }
    failure.Guard([&] { Event<Args...>::Raise(args...); });
    failure.Rethrow();
  }

 private:
  static std::optional<Json> ExpandCalls(const Json& json) {
    if (json.Get<Json::List>()) return Json(Json::Members{{"calls", json}});
    if (json.Get<std::string>() || json.Find("call")) return Json(Json::Members{{"calls", Json(Json::List{json})}});
    return std::nullopt;
  }

  void Check() {
    const Type* given = nullptr;
    ((given = &Type::Of<std::remove_cvref_t<Args>>()), ...);
    for (const BoundCall& call : _calls) call.CheckValue(given);
  }

  std::vector<BoundCall> _calls;
};

// Compiled once, in designer_event.cpp.
extern template class DesignerEvent<>;
extern template const Type& Type::Of<DesignerEvent<>>();

}  // namespace Engine
