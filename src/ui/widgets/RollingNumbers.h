#pragma once

#include <list>

#include "runtime/Scroller.h"
#include "runtime/Tween.h"

namespace velmora {

// A whole number that counts its way to its value, in whatever shows it.
class RollingNumber {
 public:
  enum Kind {
    FIGURE,   // the first pull counts it up from nothing
    COUNTER,  // counts no further than two digits, and then shows all
  };

  explicit RollingNumber(Kind kind) : kind_(kind) {}

  // Hears each number that is shown, from the first value on.
  void showIn(std::function<void(int)> display);
  int shown() const { return shown_; }
  // Shows it at once.
  void reset(int value);
  // Counts up to a new value from what is shown.
  void setValue(int value);
  // Counts the last steps again.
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

// The numbers of a desk. They roll when its page is pulled down past the top, once until the page is back.
class RollingNumbers : public CallbackOwner {
 public:
  explicit RollingNumbers(Scroller& page);

  // It lives as long as this object.
  RollingNumber& add(RollingNumber::Kind kind) { return numbers_.emplace_back(kind); }

  std::function<void()> onPull;  // before they roll

 private:
  void onScroll(EventObject& event);

  std::list<RollingNumber> numbers_;
  bool pulled_ = false;
};

}  // namespace velmora
