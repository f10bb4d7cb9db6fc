#pragma once

#include "forms/builder/FormPart.h"

namespace velmora {

// The widgets that the templates of the job forms may name. What one shows or holds is its property "text".
FormRegistry jobWidgets();

}  // namespace velmora
