#pragma once

#include <string>

#include "engine/object/console.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

/// A vendor's class on the phone. When it is missing, that is logged once, and calls do nothing.
class VendorKit {
 public:
  explicit VendorKit(std::string className) : _className(std::move(className)) {}

  /// A static call. The result is an empty value when the kit is missing.
  template <class Result = void, class... Arguments>
  Result Call(std::string_view method, const Arguments&... arguments) {
    if (!std::exchange(_wasSought, true)) Find();
    return _class ? _class.Call<Result>(method, arguments...) : Result();
  }

 private:
  void Find() {
    try {
      _class = PhoneClass(_className);
    } catch (const PhoneError& error) {
      Engine::Console::Warning(error.what());
    }
  }

  std::string _className;
  PhoneObject _class;
  bool _wasSought = false;
};

}  // namespace Veltrane
