#pragma once

#include "ui/imcomponents/SpinnerListContainerSkin.h"

namespace velmora {

// Two wheels for the start and the end of a range. A finger that turns one beyond the other takes the other along.
class RangeWheels : public SpinnerListContainerSkin {
 public:
  struct Step : Item {
    Step(const QString& text, int value) : text(text), value(value) {}
    QString text;
    int value;
  };
  using Steps = std::vector<std::shared_ptr<Step>>;

  // The start wheel stands `lead` rows further on than the end wheel when one has been taken along.
  RangeWheels(const Steps& starts, const Steps& ends, int lead);

  const std::shared_ptr<SpinnerList> startList, endList;
  std::function<void()> onTurn;  // by a finger

  int start() const { return valueOf(*startList); }
  int end() const { return valueOf(*endList); }
  // A wheel that lacks its value stays.
  void setValues(int start, int end);

 private:
  static int valueOf(const SpinnerList& wheel);
  std::shared_ptr<SpinnerList> addWheel(const Steps& steps);
  void follow(const SpinnerList& turned, SpinnerList& other, int rowsOn);
};

}  // namespace velmora
