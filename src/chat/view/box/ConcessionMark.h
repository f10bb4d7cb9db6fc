#pragma once

#include "ui/component/Label.h"

namespace velmora {

// A band across the corner of a house's picture that shows the discount on the agent's fee.
class ConcessionMark : public Component {
 public:
  static constexpr double SIDE = 55;

  ConcessionMark();
  // Sets how many tenths of the fee are to be paid; nullopt hides the band.
  void setConcession(std::optional<int> tenths);

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> label_;
};

}  // namespace velmora
