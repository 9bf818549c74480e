/*
 * Binds an operation of an object, named in a template, to an event. ExpandCall turns the short
 * text into the full record, Check finds the operation and builds the constant, and CheckValue
 * tests whether the event can supply what is still missing. Run looks the operation up anew at
 * each raise and picks its argument.
 */
#include "engine/scene/designer_event.h"

#include "engine/object/record.h"
#include "engine/object/text.h"

namespace Engine {

namespace {
/// "@Panel/Pager.GoTo" names the target and, behind the last dot, the operation.
std::optional<Json> ExpandCall(const Json& json) {
  const Json* call = json.Find("call");
  const auto* text = (call ? call : &json)->Get<std::string>();
  if (!text) return std::nullopt;
  const std::size_t dot = text->rfind('.');
  if (dot == std::string::npos)
    throw RecordError(Format("\"{0}\" names no operation: expected \"@object.Operation\"", *text), json.Line);
  // "@Panel/Pager.GoTo" becomes target "@Panel/Pager" and operation "GoTo"; earlier dots stay in
  // the target.
  Json::Members full{{"target", Json(text->substr(0, dot))}, {"operation", Json(text->substr(dot + 1))}};
  if (const Json* with = json.Find("with")) full.emplace_back("with", *with);
  return Json(std::move(full));
}
}  // namespace

void BoundCall::Describe(TypeBuilder<BoundCall>& type) {
  type.Field("target", &BoundCall::_target)
      .Field("operation", &BoundCall::_operation)
      .Field("with", &BoundCall::_with)
      .Short(&ExpandCall)
      .AfterRead(&BoundCall::Check);
}

void BoundCall::Check() {
  Object* target = _target.Get();
  // Without a target there is nothing to check against, and Run does nothing either.
  if (!target) return;
  const Type& type = Type::Of(*target);
  void* owner = type.Address ? type.Address(target) : nullptr;
  const Type::Operation* operation = type.FindOperation(_operation, owner);
  if (!operation) throw RecordError(Format("{0} has no operation \"{1}\"", type.ShortName(), _operation), 0);
  // A constant that was built before is kept. An operation that needs a value but has no constant
  // is left to CheckValue.
  if (_with.IsNull() || _constant) return;
  if (!operation->Argument || !operation->Argument().New) {
    throw RecordError(Format("{0}.{1} takes no value", type.ShortName(), _operation), _with.Line);
  }
  _constant = operation->Argument().New();
  RecordReader().Read(operation->Argument(), _constant.get(), _with);
}

void BoundCall::CheckValue(const Type* given) const {
  Object* target = _target.Get();
  if (!target || _constant) return;
  void* owner = nullptr;
  const Type::Operation* operation = Type::Of(*target).FindOperation(_operation, owner);
  // The ids must be equal, for Run hands the value over as a bare pointer and nothing converts it.
  if (!operation || !operation->Argument || (given && given->Id == operation->Argument().Id)) return;
  throw RecordError(Format("{0}.{1} needs a value that its event does not give: write it as \"with\"",
                           Type::Of(*target).ShortName(), _operation),
                    0);
}

void BoundCall::Run(const void* value, const Type* valueType) const {
  Object* target = _target.Get();
  if (!target) return;
  const Type& type = Type::Of(*target);
  void* owner = type.Address(target);
  const Type::Operation* operation = type.FindOperation(_operation, owner);
  if (!operation) return;
  // An operation without an argument ignores the event's value, and a constant wins over it.
  if (!operation->Argument) {
    operation->Call(owner, nullptr);
  } else if (_constant) {
    operation->Call(owner, _constant.get());
  } else if (value && valueType->Id == operation->Argument().Id) {
    operation->Call(owner, value);
  } else {
    throw std::logic_error(Format("{0}.{1} needs a value that its event does not give", type.ShortName(), _operation));
  }
}

template class DesignerEvent<>;
template const Type& Type::Of<DesignerEvent<>>();

}  // namespace Engine
