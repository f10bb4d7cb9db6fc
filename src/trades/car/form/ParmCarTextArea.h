#pragma once

#include "forms/fields/ParmTextInput.h"

namespace velmora {

// The field for a car's description. A text that breaks a rule cannot be published; the base class would only log that.
// The constructor sets a rule for the length. If the server has sent a description of this field, the rules in that
// description apply instead. The merchant can only type here if the form's template sets the field's property
// isCanEdit.
class ParmCarTextArea : public ParmTextArea {
 public:
  ParmCarTextArea();

  QString judgeWithRegexs() override { return ShownParm::judgeWithRegexs(); }

 protected:
  QString objection() override;
  void updateDisplayList(double width, double height) override;
};

}  // namespace velmora
