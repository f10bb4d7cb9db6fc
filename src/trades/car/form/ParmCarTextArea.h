#pragma once

#include "forms/fields/ParmTextInput.h"

namespace velmora {

// The description of a car. Unlike its base it objects, by a rule of its own until the server describes it; and it
// takes no typing unless the template says so.
class ParmCarTextArea : public ParmTextArea {
 public:
  ParmCarTextArea();

  QString judgeWithRegexs() override { return ShownParm::judgeWithRegexs(); }

 protected:
  QString objection() override;
  void updateDisplayList(double width, double height) override;
};

}  // namespace velmora
