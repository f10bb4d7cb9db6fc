#pragma once

#include "driver/Driver.h"

namespace velmora {

class TextField;
class View;
class ViewNavigator;

// Roads to a merchant's screens. A road lists the texts or pictures to tap, from the first tab on: "租房管理 >
// 双井富力城 两居室". A step like "联系电话=021-58881234" types into a field. Each new screen needs a road here.
struct Journey {
  Merchant merchant;
  QStringList roads;
  const char* phone = "android";
};

extern const std::vector<Journey> JOURNEYS;

// A merchant's phone with the data that the roads need, such as messages and a draft. Pop-ups with offers and guides
// are already closed.
class Traveller : public Driver {
 public:
  explicit Traveller(const Journey& journey, bool keepsCalls = false);

  // Follows a road up to its last step, which would open the new screen. Returns the index in `taps` at which the steps
  // on the current screen begin.
  qsizetype walk(const QStringList& taps);
  void tapOn(const QString& text);
  void goHome();
  void showTab(int index);
  // Types into the screen's fields. Stops as soon as the screen has unsaved input, about which it would ask before it
  // closes. Returns false if no field accepts a text.
  bool typeInto(View& screen);
  // Returns all fields that the Tab key reaches, in its order.
  std::vector<std::shared_ptr<TextField>> fields();
  // Closes guides and pop-ups.
  void clear();

 protected:
  static ViewNavigator& screens();
  bool isReached(const QString& text);
  // Returns a function that takes this step of a road. If the step is a tap, action() itself scrolls to its target.
  std::function<void()> action(const QString& text);

 private:
  QPointF placeOf(const QString& text);
};

}  // namespace velmora
