#pragma once

namespace Veltrane {

/// Makes the classes of the extras known by name, too. The build writes its body, as that of RegisterTypes.
void RegisterExtras();

}  // namespace Veltrane
