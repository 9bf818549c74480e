/*
 * Takes an exception apart by throwing it again and catching it by type. ToString builds a Failure
 * from each cause in turn, so a chain of nested exceptions ends up in one text.
 */
#include "engine/object/failure.h"

#include <cxxabi.h>

#include "engine/object/type.h"

namespace Engine {

Failure::Failure(std::exception_ptr exception) {
  if (!exception) return;
  try {
    std::rethrow_exception(exception);
  } catch (...) {
    if (const std::type_info* type = abi::__cxa_current_exception_type()) {
      std::string name = Detail::ReadableName(*type);
      // throw_with_nested wraps the exception in a type of its own
      if (const std::size_t nested = name.find("_Nested_exception<"); nested != std::string::npos) {
        // 18 is the length of "_Nested_exception<"; one more drops the closing '>'.
        name = name.substr(nested + 18, name.size() - nested - 19);
      }
      // Searches backwards from the first '<', so dots in template arguments do not count:
      // "A.Box<A.Item>" gives "Box<A.Item>". Without a dot, npos + 1 is 0 and the whole name
      // stays.
      TypeName = name.substr(name.rfind('.', name.find('<')) + 1);
    }
    try {
      throw;
    } catch (const std::exception& known) {
      Message = known.what();
      if (const auto* nested = dynamic_cast<const std::nested_exception*>(&known)) Cause = nested->nested_ptr();
    } catch (const std::string& text) {
      Message = text;
    } catch (const char* text) {
      Message = text;
    } catch (...) {
    }
  }
}

std::string Failure::ToString() const {
  std::string text = TypeName + ": " + Message;
  if (Cause) text += "\n  because of " + Failure(Cause).ToString();
  return text;
}

}  // namespace Engine
