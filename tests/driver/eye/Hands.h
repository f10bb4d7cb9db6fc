#pragma once

#include <map>

#include "runtime/Clock.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// Returns all texts on the element and its children.
QString wordsOn(const Element& element);
// Returns the lines of the hints that are visible now.
QStringList hintLines();
// Returns the topmost pop-up if it is an alert; otherwise null.
std::shared_ptr<AlertView> alertInFront(const Stage& stage);

// Records what the merchant taps and types. This shows whether a change on the screen is the effect of an input, or was
// made by the app itself.
class Hands : public CallbackOwner {
 public:
  // Listens to this stage. Call it again after each start of the app, which creates a new stage.
  void holdOnTo(Stage& stage);

  // Called right before the app handles an input, so that the screen can still be read as the merchant has seen it.
  std::function<void()> onUserAction;
  std::function<void(const std::shared_ptr<TextField>& field)> onType;
  // Called when the text of a button in a row has changed between the touch and the release of the finger.
  std::function<void(const QString& pressed, const QString& tapped)> onSlip;
  // Whether the last input is so long ago that nothing moves, closes or opens because of it any more.
  bool areStill() const;
  // Returns the seconds since the last input.
  double idle() const;
  // Returns the text of the element that was touched last. Elements without a text do not count.
  const QString& button() const { return button_; }
  // Returns the text of button(), and before it the text of the open alert or, without an alert, the name of the
  // screen. This distinguishes buttons with the same text.
  const QString& buttonHere() const { return buttonHere_; }
  // Returns the field in which the merchant is typing; null after any other input.
  std::shared_ptr<TextField> writesIn() const { return writingSince_ == actions_ ? writesIn_.lock() : nullptr; }
  // Whether the merchant has just tapped a button in the same list row as this field. Such a button may clear the
  // field, so the field's text does not count as lost.
  bool haveTappedBeside(const TextField& field) const;
  // Whether the merchant has dragged something on the current screen, for example pulled a list to refresh it.
  bool haveDragged() const;
  // Returns the text of the field that was changed last.
  const QString& typed() const { return typed_; }
  // Whether the merchant has typed another text than `typed` after the time `since`, and then touched the same button
  // again.
  bool haveCorrected(const QString& button, const QString& typed, qint64 since) const;

 private:
  void onTouch(EventObject& event);
  void onChange(EventObject& event);
  void onTap(EventObject& event);
  void onKey(EventObject&);
  void act();

  std::weak_ptr<EventDispatcher> stage_, touched_;
  std::weak_ptr<View> draggedOn_, draggedBefore_, typedOn_;
  std::weak_ptr<TextField> writesIn_;
  std::weak_ptr<Element> row_;  // the list row with the button that was tapped last; null after any other input
  int actions_ = 0, writingSince_ = -1;
  bool isAgain_ = false;
  qint64 last_ = Clock::instance().ticks(), typedAt_ = 0;
  QString button_, buttonHere_, pressed_, typed_;
  // For each button, by its buttonHere(): when and what the merchant had typed last before touching the button.
  std::map<QString, std::pair<qint64, QString>> typedBefore_;
};

}  // namespace velmora
