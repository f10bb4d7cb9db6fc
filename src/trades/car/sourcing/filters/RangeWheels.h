#pragma once

#include "ui/imcomponents/SpinnerListContainerSkin.h"

namespace velmora {

// Two wheels for the start and the end of a range. If the user turns one of them beyond the other, the other follows.
class RangeWheels : public SpinnerListContainerSkin {
 public:
  struct Step : Item {
    Step(const QString& text, int value) : text(text), value(value) {}
    QString text;
    int value;
  };
  using Steps = std::vector<std::shared_ptr<Step>>;

  // If the user turns one wheel beyond the other, the other follows. The index of the selected row is then greater by
  // `lead` on the start wheel than on the end wheel. For example, `lead` is 1 if both wheels have the same values, but
  // the start wheel has one more row at its top.
  RangeWheels(const Steps& starts, const Steps& ends, int lead);

  const std::shared_ptr<SpinnerList> startList, endList;
  std::function<void()> onTurn;  // called when the user has turned a wheel

  int start() const { return valueOf(*startList); }
  int end() const { return valueOf(*endList); }
  // Turns the wheels to these values. A wheel that lacks its value stays where it is.
  void setValues(int start, int end);

 private:
  static int valueOf(const SpinnerList& wheel);
  std::shared_ptr<SpinnerList> addWheel(const Steps& steps);
  void follow(const SpinnerList& turned, SpinnerList& other, int rowsOn);
};

}  // namespace velmora
