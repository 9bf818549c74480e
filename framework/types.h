#pragma once

namespace Veltrane {

/// Makes the framework's classes known by name, for templates and assets.
void RegisterTypes();

}  // namespace Veltrane
