/*
 * Maps the class names used in templates to the functions that create the matching parts.
 */
#include "forms/fields/PostWidgets.h"

#include "forms/fields/ParmComboBox.h"
#include "forms/fields/ParmGroupRadioButton.h"
#include "forms/fields/ParmLayout.h"
#include "forms/fields/ParmTextInput.h"

namespace velmora {

// The keys must match the names in the templates letter by letter, "componets" included. Each call
// builds a new map, so a caller can add entries without affecting others.
FormRegistry postWidgets() {
  return {
      {"views.componets.IndependentGroup", makeFormPart<IndependentGroup>},
      {"views.componets.GroupItem", makeFormPart<GroupItem>},
      {"views.componets.ParmLabel", makeFormPart<ParmLabel>},
      {"views.componets.ParmTextInput", makeFormPart<ParmTextInput>},
      {"views.componets.ParmTextArea", makeFormPart<ParmTextArea>},
      {"views.componets.ParmComboBox", makeFormPart<ParmComboBox>},
      {"views.componets.ParmDateComboBox", makeFormPart<ParmDateComboBox>},
      {"views.componets.ParmGroupRadioButton", makeFormPart<ParmGroupRadioButton>},
  };
}

}  // namespace velmora
