#pragma once

#include <memory>
#include <string>

#include "engine/object/json.h"
#include "engine/object/record.h"
#include "engine/scene/scene_object.h"

namespace Engine {

/// Reads scene objects as designers write them, from content/templates/ and content/scenes/.
///
///   { "use": "ui/popup",                                     // begins as a copy of another template
///     "ShopPopup": { "title": "@Panel/Title" },              // a component, by its class; @ refers to a place from
///     here, "Panel": {                                             //   @/ to one from the top of this file
///       "position": [0, 40],                                 // small names: fields of the object and of its transform
///       "Close": { "use": "ui/button", "Button": { "click": "@/ShopPopup.OnClose" } } } }
///
/// A name with a capital is a component where such a class is known, else a child. What a used template has already is
/// changed, not added again; a path leads into it: "Face/Label/Text": { "text": "Play" }. Children whose names are
/// class names go into "children": { ... }. References to other templates and to assets are written as their paths.
///
/// A field that does not fit is reported, and the rest is read; without a reporter it throws RecordError, as an object
/// that cannot be built does in any case. None when the template that it uses is broken.
std::shared_ptr<SceneObject> ReadTemplate(const std::string& name, const Json& document,
                                          RecordReader::Reporter report = {});

/// Gives a small name of its own to a component class, for what nearly every object of a kind has: "rect", "text".
void AddTemplateKey(std::string key, const Type& component);

/// Something to do for every object of a template: once its components and children are there, before any field is
/// read.
void AddTemplateStep(void (*step)(SceneObject& object, const Json& json));

/// Lets Resources find templates and scenes.
void AddTemplateReader();

}  // namespace Engine
