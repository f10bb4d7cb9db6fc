#pragma once

#include <list>

#include "runtime/Scroller.h"
#include "runtime/Tween.h"

namespace velmora {

// A whole number that is shown by counting up to its value.
class RollingNumber {
 public:
  enum Kind {
    FIGURE,   // the first replay() counts up from 0, each later one from five below the value
    COUNTER,  // counts up to 99 at most, and then shows the full value
  };

  explicit RollingNumber(Kind kind) : kind_(kind) {}

  // Sets the function that displays each number. It is not called before there is a value.
  void showIn(std::function<void(int)> display);
  int shown() const { return shown_; }
  // Shows the value at once, without counting.
  void reset(int value);
  // Counts up to a new value from what is shown. A lower value is shown without counting.
  void setValue(int value);
  // Counts up to the current value once more. Only the first replay of a number of the kind FIGURE begins at 0, all
  // others show only the last five numbers.
  void replay();

 private:
  int lastStep() const;
  void rollFrom(int from);
  void show(int number);

  const Kind kind_;
  std::function<void(int)> display_;
  std::optional<int> value_;
  int shown_ = 0;
  bool replayed_ = false;
  Tween roll_;
};

// Numbers on a page that count up to their values instead of appearing at once. They do so again each time the user
// pulls the page down past its top.
class RollingNumbers : public CallbackOwner {
 public:
  explicit RollingNumbers(Scroller& page);

  // Adds a number, which lives as long as this object.
  RollingNumber& add(RollingNumber::Kind kind) { return numbers_.emplace_back(kind); }

  std::function<void()> onPull;  // called when the user has pulled the page down, before the numbers count up again

 private:
  void onScroll(EventObject& event);

  std::list<RollingNumber> numbers_;
  bool pulled_ = false;
};

}  // namespace velmora
