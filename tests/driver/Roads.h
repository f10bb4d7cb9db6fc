#pragma once

#include "driver/Driver.h"

namespace velmora {

class TextField;
class View;
class ViewNavigator;

// The screens that a merchant reaches by taps, each by its road: the texts (or pictures) that are tapped, from the
// first tab on. What is typed on the way reads "field=words". A new screen is one more road.
struct Journey {
  Merchant merchant;
  QStringList roads;
  const char* phone = "android";
};

extern const std::vector<Journey> JOURNEYS;

// A merchant's phone on which there is something behind every road. Offers and guides are out of the way.
class Traveller : public Driver {
 public:
  explicit Traveller(const Journey& journey, bool keepsCalls = false);

  // To where the last tap opens the new screen. Gives the first tap on the screen that is reached.
  qsizetype walk(const QStringList& taps);
  void tapOn(const QString& text);
  void goHome();
  void showTab(int index);
  // Into the first field that takes something, until the screen would ask before he leaves. False without any.
  bool typeInto(View& screen);
  // All that the Tab key reaches, in its order.
  std::vector<std::shared_ptr<TextField>> fields();
  // Takes away what explains a screen or asks something over it.
  void clear();

 protected:
  static ViewNavigator& screens();
  bool isReached(const QString& text);
  // What there is to do, once its target is in sight.
  std::function<void()> action(const QString& text);

 private:
  QPointF placeOf(const QString& text);
};

}  // namespace velmora
