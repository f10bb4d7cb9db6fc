#pragma once

#include "forms/builder/FormPart.h"
#include "forms/builder/FormTemplate.h"

namespace velmora {

// The widgets that the templates of the job forms may name. What one shows or holds is its property "text".
FormRegistry jobWidgets();
// Whether a form can be built of them that lacks nothing that the template names.
bool fitsJobWidgets(const FormTemplate& templet);

}  // namespace velmora
