#pragma once

#include <memory>
#include <string>

#include "engine/object/json.h"
#include "engine/object/record.h"
#include "engine/scene/scene_object.h"

namespace Engine {

/// Reads scene objects as designers write them, from content/templates/ and content/scenes/.
///
///   { "use": "ui/popup",                          // starts as a copy of another template
///     "ShopPopup": { "title": "@Panel/Title" },   // a component; "@" refers to a path from this object
///     "/Panel": {                                 // a child
///       "position": [0, 40],                      // a field of the object or of its transform
///       "/Close": { "use": "ui/button", "Button": { "click": "@/ShopPopup.OnClose" } } } }   // "@/": from the top
///
/// The spelling of a key says what it is: "/Name" is a child, "Name" a component, "name" a field. What a used template
/// has already is changed, not added again. A path reaches into it, with a dot before the component or field:
/// "/Face/Label.Text": { "text": "Play" }, "/Edge.active": false. Other templates and assets are referred to by path.
/// In a reference, "@" alone is this object, and "@Door/Image" the component Image of its child Door.
///
/// A field that does not fit is reported, and the rest is read; without a reporter it throws RecordError, as an object
/// that cannot be built does in any case. Null when the template that it uses is broken.
std::shared_ptr<SceneObject> ReadTemplate(const std::string& name, const Json& document,
                                          RecordReader::Reporter report = {});

/// Gives a component class a lower-case alias, for what nearly every object of a kind has: "rect", "text".
void AddTemplateKey(std::string key, const Type& component);

/// Adds a step that runs for every object of a template, after its components and children exist and before any
/// field is read.
void AddTemplateStep(void (*step)(SceneObject& object, const Json& json));

/// Lets Resources find templates and scenes.
void AddTemplateReader();

}  // namespace Engine
