/*
 * Turns the JSON of a template into a tree of objects outside any scene. ReadTemplate starts from
 * a copy of the template named by "use", or from an empty object, and sends the same document
 * through TemplateReader twice: Build makes objects and components, then Read fills in their
 * fields and resolves references. A key with a leading slash is a child, one that stands for a
 * component class is a component, and the rest are fields of the object or its transform. Errors
 * passed to Report go to the reporter and reading goes on; without a reporter they are thrown.
 * AddTemplateReader ties this to Resources, through which one template also loads another.
 */
#include "engine/scene/template.h"

#include <algorithm>
#include <functional>
#include <unordered_set>

#include "engine/files/resources.h"
#include "engine/object/ordered_map.h"
#include "engine/object/record.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

OrderedMap<std::string, const Type*>& Keys() {
  // Made on the first call, so keys can be registered from start-up code of other files in
  // whatever order that runs.
  static OrderedMap<std::string, const Type*> keys;
  return keys;
}

std::vector<void (*)(SceneObject&, const Json&)>& Steps() {
  // Plain function pointers, so that AddTemplateStep can tell whether a step is in the list
  // already.
  static std::vector<void (*)(SceneObject&, const Json&)> steps;
  return steps;
}

// Looks at ASCII letters only. A key without a capital can still name a component if it was
// registered in Keys.
bool IsCapital(std::string_view name) {
  return !name.empty() && name[0] >= 'A' && name[0] <= 'Z';
}

/// The component class that a key at this place stands for, or none.
const Type* ComponentOf(const std::string& key, int line) {
  // A registered key wins over class names and so is never ambiguous.
  if (const auto* known = Keys().Find(key)) return *known;
  const Type* found = nullptr;
  for (const Type* type : IsCapital(key) ? Type::FindAll(key) : std::vector<const Type*>()) {
    // Classes of that name that are no components do not count, so a clash needs two component
    // classes.
    if (!type->Is(Type::Of<Component>())) continue;
    if (found)
      throw RecordError(Format("{0} may be {1} or {2}: write the full name", key, found->Name, type->Name), line);
    found = type;
  }
  return found;
}

std::string WhyNoComponent(const std::string& key) {
  // Called when ComponentOf found nothing, so classes that do turn up here exist but are not known
  // as components.
  if (!Type::FindAll(key).empty()) return Format("{0} is not described as a Component: see its type.Base<...>()", key);
  return Format(
      "there is no component {0}: list it in its folder's types.cpp, move it out of extras/, or write \"/{0}\" for a "
      "child",
      key);
}

/// In the key of a child, a slash leads on to its child and a dot to its component or field.
constexpr const char* kPathMarks = "/.";

/// Works in two passes: first every object and component is made, then their fields are read, so that references find
/// their targets wherever they stand.
class TemplateReader {
 public:
  // Keeps a reference to the top object, which must outlive the reader; paths that begin with "@/"
  // start there.
  TemplateReader(SceneObject& top, RecordReader::Reporter report) : _top(top), _report(std::move(report)) {}

  // The object may already have content, from a used template or from an earlier path. Components
  // and children that are there are kept and only added to, which is how a document changes parts
  // of the template it uses.
  void Build(SceneObject& object, const Json& json) {
    std::unordered_set<std::string> names;
    const auto checkName = [&](const std::string& name, const Json& value) {
      // A repeated name is reported but still worked through. Children are entered with their
      // slash, so a component Ok and a child "/Ok" do not collide.
      if (!names.insert(name).second) Report(RecordError(Format("\"{0}\" stands here twice", name), value.Line));
    };
    Each(
        json,
        [&](const std::string& key, const Type* type, const Json& value) {
          checkName(key, value);
          // A small-letter key without a component is a field of the object and is left to Read.
          if (!type && IsCapital(key)) Report(RecordError(WhyNoComponent(key), value.Line));
          // A component may be there already, from the used template or because another one
          // brought its transform along.
          if (type && !FindComponent(object, *type)) {
            try {
              object.AddComponent(*type);
            } catch (const std::exception& error) {
              Report(RecordError(error.what(), value.Line));
            }
          }
        },
        [&](const std::string& name, const Json& value) {
          checkName("/" + name, value);
          if (const std::size_t slash = name.find_first_of(kPathMarks); slash != std::string::npos) {
            // The path "Panel/Ok" looks for Panel and hands it the rest. Children are taken in
            // document order, so Panel must come from the used template or stand before this key.
            Transform* inner = FindChild(object, name.substr(0, slash));
            if (inner) return Build(inner->Host(), Beyond(name, slash, value));
            return Report(RecordError(Format("there is no {0} to change", name.substr(0, slash)), value.Line));
          }
          if (!value.Get<Json::Members>()) {
            return Report(RecordError(Format("the child {0} is written as an object", name), value.Line));
          }
          Transform* child = FindChild(object, name);
          // An existing child keeps its content: "use" is reported, and the other keys are still
          // applied to it.
          if (const Json* use = child ? value.Find("use") : nullptr) {
            Report(RecordError(Format("{0} is there already, so it cannot use another template", name), use->Line));
          }
          if (!child) child = &AddChild(object, name, value);
          Build(child->Host(), value);
        });
    // Steps run once the children are built, so a child's steps come before its parent's. An
    // object reached by a path gets them again, with only that piece of JSON, so a step must cope
    // with repeated calls.
    for (const auto step : Steps()) step(object, json);
  }

  void Read(SceneObject& object, const Json& json, const std::string& place = "") {
    RecordReader reader;
    reader.Report = _report;
    // References are looked up from the object whose JSON is being read, so "@.." means its
    // parent.
    reader.Resolve = [&](const Type& type, void* slot, const std::string& name) {
      return Resolve(object, type, slot, name);
    };
    Each(
        json,
        [&](const std::string& key, const Type* type, const Json& value) {
          if (type) {
            Component* component = FindComponent(object, *type);
            if (!component) return;  // it could not be made, which was said then
            // The key may name a base class. Fields are read by the component's actual class, and
            // Address gives the pointer that goes with that class.
            const Type& actual = Type::Of(*component);
            reader.Place = place + key + ": ";
            try {
              reader.Read(actual, actual.Address(component), value);
            } catch (const RecordError& error) {
              Report(error);
            }
          } else if (!IsCapital(key)) {
            // A capitalised key that names no component was reported by Build and is passed over
            // here.
            reader.Place = place;
            ReadOwnField(reader, object, key, value);
          }
        },
        [&](const std::string& name, const Json& value) {
          // Without a mark find_first_of gives npos, which min turns into the full length, so the
          // whole name is the child's.
          const std::size_t slash = std::min(name.find_first_of(kPathMarks), name.size());
          Transform* child = FindChild(object, name.substr(0, slash));
          if (!child || (slash == name.size() && !value.Get<Json::Members>())) return;  // reported by Build
          Read(child->Host(), slash < name.size() ? Beyond(name, slash, value) : value,
               place + name.substr(0, slash) + ": ");
        });
  }

 private:
  /// Goes through what an object's JSON says: fields of its own and components, then children.
  static void Each(const Json& json, const std::function<void(const std::string&, const Type*, const Json&)>& part,
                   const std::function<void(const std::string&, const Json&)>& child) {
    const auto* members = json.Get<Json::Members>();
    if (!members) throw RecordError("an object is written as { ... }", json.Line);
    // Two rounds, so that an object's own components are handled before its children, wherever
    // they stand in the file. "use" is skipped because the object was already made from it.
    for (const auto& [key, value] : *members) {
      if (key != "use" && !key.starts_with('/')) part(key, ComponentOf(key, value.Line), value);
    }
    for (const auto& [key, value] : *members) {
      if (key.starts_with('/')) child(key.substr(1), value);
    }
  }

  /// What a path says of the object that its first piece names.
  static Json Beyond(const std::string& path, std::size_t slash, const Json& value) {
    // The slash is kept and the dot dropped: "Panel/Ok" becomes {"/Ok": value} for Panel, and
    // "Panel.active" becomes {"active": value}. The line number is carried over for error
    // messages.
    Json rest(Json::Members{{path.substr(path[slash] == '.' ? slash + 1 : slash), value}});
    rest.Line = value.Line;
    return rest;
  }

  void Report(const RecordError& error) const {
    if (!_report) throw error;
    _report(error);
  }

  static Component* FindComponent(SceneObject& object, const Type& type) {
    // Takes the first component of the class or of one derived from it. Build uses this too, so a
    // second key for the same class leads to the first component instead of adding another.
    const auto& components = object.Components();
    const auto found =
        std::find_if(components.begin(), components.end(), [&](const auto& one) { return Type::Of(*one).Is(type); });
    return found == components.end() ? nullptr : found->get();
  }

  static Transform* FindChild(SceneObject& object, const std::string& name) {
    for (const auto& child : object.Transform().Children()) {
      if (child->Host().Name == name) return child.get();
    }
    return nullptr;
  }

  Transform& AddChild(SceneObject& object, const std::string& name, const Json& json) {
    try {
      // A used template that is broken gives null, and the child is then made empty, so that the
      // rest of its JSON still has an object to go to.
      if (const auto used = Used(json)) {
        SceneObject& child = Instantiate(*used, &object.Transform());
        // Instantiate names the copy "<name>(Clone)"; later lookups need the name from the key.
        child.Name = name;
        return child.Transform();
      }
    } catch (const RecordError& error) {  // an empty child in its place
      Report(error);
    }
    return SceneObject::New(name, &object.Transform()).Transform();
  }

 public:
  /// The template that an object begins as; none also when that one is broken, which was said there.
  static std::shared_ptr<SceneObject> Used(const Json& json) {
    const Json* use = json.Find("use");
    if (!use) return nullptr;
    const auto* path = use->Get<std::string>();
    const auto used = path ? Resources::Get().Load<SceneObject>(*path) : nullptr;
    // Null without an exception: the broken template has reported its own error, and a second one
    // here would only repeat it.
    if (used || (path && Resources::Get().IsBroken(*path, Type::Of<SceneObject>()))) return used;
    // The file is there, yet it neither loaded nor counts as broken: it is still being read
    // further up, so the templates use each other in a circle.
    const bool isThere = path && !Resources::Get().FileOf(*path, Type::Of<SceneObject>()).empty();
    throw RecordError(Format(isThere ? "{0} uses this template itself" : "there is no template {0}", use->Write()),
                      use->Line);
  }

 private:
  static void ReadOwnField(const RecordReader& reader, SceneObject& object, const std::string& key, const Json& value) {
    Transform& transform = object.Transform();
    const Type& place = Type::Of(transform);
    const Type& own = Type::Of<SceneObject>();
    // The object's own fields are tried first, then those of the transform's actual class, so a
    // name that both have goes to the object.
    for (const auto& [type, address] :
         {std::pair(&own, static_cast<void*>(&object)), std::pair(&place, place.Address(&transform))}) {
      if (!type->FindField(address, key).Member) continue;
      reader.ReadFields(*type, address, Json::Members{{key, value}});
      return;
    }
    const RecordError error(reader.Place + Format("an object has no \"{0}\"", key), value.Line);
    if (!reader.Report) throw error;
    reader.Report(error);
  }

  // True means that the slot is settled, false that the name leads nowhere. A name without "@" is
  // a resource; with it, a path through this template.
  bool Resolve(SceneObject& from, const Type& type, void* slot, const std::string& name) {
    if (!name.starts_with('@')) {
      const Type& target = type.Reference->Target();
      const bool isComponent = target.Is(Type::Of<Component>());
      // A component lives in the list of its object, so a slot that owns its target cannot take
      // one out of a template.
      if (isComponent && type.Reference->Owns) {
        throw RecordError(Format("a {0} goes with its template: hold it as a Ref", target.ShortName()), 0);
      }
      const bool isAnything = target.Id == typeid(Object);  // the target of a call
      // A component is not a resource of its own: its template is loaded, and Assign then picks
      // the component that fits.
      const Type& kind = isComponent ? Type::Of<SceneObject>() : isAnything ? Type::Of<Asset>() : target;
      const auto found = Resources::Get().Load(name, kind);
      // A broken resource counts as settled, since its error was reported when it was read.
      return found ? Assign(type, slot, *found) : Resources::Get().IsBroken(name, kind);
    }
    SceneObject* at = &from;
    // From a child A, "@../B" goes up one step and then down to its sibling B; "@/B" starts at the
    // top instead. "@" alone leaves the path empty and means the object itself.
    std::string_view path = std::string_view(name).substr(1);
    if (path.starts_with('/')) {
      at = &_top;
      path.remove_prefix(1);
    }
    while (!path.empty()) {
      const std::size_t slash = std::min(path.find('/'), path.size());
      const std::string piece(path.substr(0, slash));
      // The last piece has no slash after it, so slash + 1 would lie past the end; remove_prefix
      // must not go beyond the size.
      path.remove_prefix(std::min(slash + 1, path.size()));
      if (piece == "..") {
        Transform* parent = at->Transform().Parent();
        // Above the top there is nothing to find.
        if (!parent) return false;
        at = &parent->Host();
      } else if (Transform* child = FindChild(*at, piece)) {
        // Matters only for the last piece and a target of type Object; other targets decide by
        // their class.
        if (path.empty() && type.Reference->Target().Id == typeid(Object)) RefuseAmbiguous(*at, piece);
        at = &child->Host();
      } else {  // the last piece may name a component
        const Type* component = ComponentOf(piece, 0);
        // A component has nothing below it, so one in the middle of a path fails.
        Component* found = component && path.empty() ? FindComponent(*at, *component) : nullptr;
        return found && type.Reference->Set(slot, found);
      }
    }
    return Assign(type, slot, *at);
  }

  /// The target of a call can be an object or a component, so its type cannot decide between two of one name.
  static void RefuseAmbiguous(SceneObject& object, const std::string& name) {
    const Type* component = ComponentOf(name, 0);
    if (component && FindComponent(object, *component)) {
      throw RecordError(
          Format("{0} is both a child and a component: write {1} for the component", name, component->Name), 0);
    }
  }

  /// An object itself, or the component of it that fits.
  static bool Assign(const Type& type, void* slot, Object& found) {
    // Set tells whether the target fits the slot. If the object itself does not, its components
    // are tried in order and the first that fits is taken.
    if (type.Reference->Set(slot, &found)) return true;
    auto* object = dynamic_cast<SceneObject*>(&found);
    if (!object) return false;
    const auto& components = object->Components();
    return std::any_of(components.begin(), components.end(),
                       [&](const auto& one) { return type.Reference->Set(slot, one.get()); });
  }

  SceneObject& _top;
  RecordReader::Reporter _report;
};

}  // namespace

std::shared_ptr<SceneObject> ReadTemplate(const std::string& name, const Json& document,
                                          RecordReader::Reporter report) {
  const std::shared_ptr<SceneObject> used = TemplateReader::Used(document);
  // "use" is there but gave nothing, so that template is broken and this one cannot be made
  // either.
  if (!used && document.Find("use")) return nullptr;
  // A copy, so that the changes below do not reach the used template.
  std::shared_ptr<SceneObject> object = used ? used->Clone() : SceneObject::NewTemplate(name);
  // The clone still has the used template's name. A "name" field in the document is read later and
  // wins.
  object->Name = name;
  TemplateReader reader(*object, std::move(report));
  reader.Build(*object, document);
  // Must follow Build: references may point at objects that stand further down in the document.
  reader.Read(*object, document);
  return object;
}

void AddTemplateKey(std::string key, const Type& component) {
  // Only the address is stored, so the type must live as long as the keys are used.
  Keys().Set(std::move(key), &component);
}

void AddTemplateStep(void (*step)(SceneObject&, const Json&)) {
  // Adding the same step twice has no further effect.
  if (std::find(Steps().begin(), Steps().end(), step) == Steps().end()) Steps().push_back(step);
}

void AddTemplateReader() {
  Resources::Get().AddReader(Type::Of<SceneObject>(), "templates/", {".json"},
                             [](const Type&, const ContentFile& file, const std::string& path) {
                               std::shared_ptr<SceneObject> object;
                               ReadContent(file, [&](const Json& document, const RecordReader::Reporter& report) {
                                 // The name is the last piece of the path: "menu/Panel" gives
                                 // "Panel", and a path without a slash is taken whole.
                                 object = ReadTemplate(path.substr(path.rfind('/') + 1), document, report);
                               });
                               return object;
                             });
  // Lists the components of the root object only, transform first; those of its children are not
  // among them.
  Resources::Get().AddParts(Type::Of<Component>(), Type::Of<SceneObject>(), [](Object& root) {
    std::vector<Object*> components;
    for (const auto& component : static_cast<SceneObject&>(root).Components()) components.push_back(component.get());
    return components;
  });
}

}  // namespace Engine
