#pragma once

#include "forms/builder/FormPart.h"
#include "forms/builder/FormTemplate.h"

namespace velmora {

// Returns the widgets that the templates of the job forms can use. The text of a widget is its property "text", which
// only the input fields return.
FormRegistry jobWidgets();
// Whether the form can be built: the template is not empty, its widgets and styles are known, and only containers have
// children.
bool fitsJobWidgets(const FormTemplate& templet);

}  // namespace velmora
