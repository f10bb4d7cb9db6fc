#pragma once

#include <map>

#include "runtime/Clock.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// All that can be read on it.
QString wordsOn(const Element& element);
// The lines of the hints that he can read now.
QStringList hintLines();
// The alert above all else, or null.
std::shared_ptr<AlertView> alertInFront(const Stage& stage);

// What the merchant does to the screen himself, by which it is told from what comes by itself.
class Hands : public CallbackOwner {
 public:
  // Each start of the app has a stage of its own.
  void holdOnTo(Stage& stage);

  // He is about to do something, and has read what he does it to.
  std::function<void()> onUserAction;
  std::function<void(const std::shared_ptr<TextField>& field)> onType;
  // The button in a row that he has put his finger on reads otherwise when he lifts it.
  std::function<void(const QString& pressed, const QString& tapped)> onSlip;
  // What he has touched has had the time to move, close or open something.
  bool areStill() const;
  // In seconds.
  double idle() const;
  // The words on what he has touched last of what has any.
  const QString& button() const { return button_; }
  // The same, told from one that reads so on another kind of screen, or in another question.
  const QString& buttonHere() const { return buttonHere_; }
  // The field in which he is typing: he has touched nothing since.
  std::shared_ptr<TextField> writesIn() const { return writingSince_ == actions_ ? writesIn_.lock() : nullptr; }
  // He has just tapped a button in the same row of a list, which may throw away what is in it.
  bool haveTappedBeside(const TextField& field) const;
  // He has moved something on this screen, such as a list whose refresh may still go on.
  bool haveDragged() const;
  // What he has typed there, or typed last.
  const QString& typed() const { return typed_; }
  // Since then he has typed something else than this, and touched the same button once more.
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
  std::weak_ptr<Element> row_;  // whose button he has tapped, and done nothing since
  int actions_ = 0, writingSince_ = -1;
  bool isAgain_ = false;
  qint64 last_ = Clock::instance().ticks(), typedAt_ = 0;
  QString button_, buttonHere_, pressed_, typed_;
  std::map<QString, std::pair<qint64, QString>>
      typedBefore_;  // when and what, by the button that he touched afterwards
};

}  // namespace velmora
