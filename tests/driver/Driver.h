#pragma once

#include <QtGui/QImage>

#include "driver/Merchants.h"
#include "driver/Phone.h"
#include "driver/Target.h"

namespace velmora {

// Uses the app as a merchant does: by what he sees, with touches that go through the stage.
//
// Each action waits for its target, for a hint to go or a screen to come in, and afterwards lets the server answer and
// what moves come to rest. That takes the app's time, less than a second of it, and no real time. An action that cannot
// be done throws Stuck, which tells the line of the story and what was on the screen.
class Driver : public Phone {
 public:
  using Line = Target::Line;
  struct Stuck : std::runtime_error {
    using std::runtime_error::runtime_error;
  };
  static constexpr double PATIENCE = 5;  // seconds
  static constexpr double READING = 60;  // until the last of the hints has passed by

  Driver() : Phone(Options()) {}
  explicit Driver(const Options& options) : Phone(options) {}

  // From wherever the app is to the main screen, through guide and form. Who was logged in before is logged out.
  void logIn(const Merchant& merchant, Line line = Line::current());
  // The same as far as the tap on "登录".
  void startLogin(const Merchant& merchant);
  // Also waits for the picture of the start to go. A remembered merchant is logged in by then.
  void restart(const QStringList& arguments = {});

  void tap(const Target& target);
  // As he does with a mouse, or when nothing seems to happen.
  void tapTwice(const Target& target);
  void longPress(const Target& target, double seconds = 1);
  // The way is in widths and heights of the screen: {-0.5, 0} slides a row to the left.
  void drag(const Target& target, const QPointF& way);
  // Into the field that shows this prompt or text, or else the one nearest to it, in place of what it holds.
  void type(const Target& field, const QString& text);
  void pressEnter(Line line = Line::current());
  // False when the app leaves the key to the system. Whoever presses nothing else for too long is stuck.
  bool back(Line line = Line::current());
  void tapNotification(const QString& text, Line line = Line::current());

  // These move the largest list that a finger reaches.
  void pull(Line line = Line::current());
  void scrollTo(const Target& target);
  // From its top to its end, with the pages that come on the way. Gives all its texts.
  QStringList scrollToEnd(Line line = Line::current());

  // Lets the app's time pass, with the server answering meanwhile.
  void wait(double seconds);
  void waitUntil(const std::function<bool()>& holds, double seconds = PATIENCE, Line line = Line::current());
  // Waits until it is on the screen.
  void see(const Target& target, double seconds = PATIENCE);

  // What is on the screen once the server has had its say. Pop-ups hide nothing.
  bool shows(const Target& target);
  QStringList texts();
  // Empty without one.
  QString hint();
  // Until none is left; one that stays he taps away.
  void readHints();
  // The texts of the other pop-ups: the message of an alert, then its buttons.
  QStringList popUp();
  QString alert() { return popUp().value(0); }
  // The usage reports with this key, once all have gone out.
  QStringList reported(const QString& key);
  // The class of the current screen.
  QString screen() const;
  // The widget that the target is or lies in, for what no text tells: get<ToggleSwitch>(a<ToggleSwitch>().nth(0)).
  template <class Widget>
  Widget& get(const Target& target = a<Widget>()) {
    return dynamic_cast<Widget&>(around(target, a<Widget>()));
  }
  QImage picture() const;
  void savePicture(const QString& file) const;
  // Screen, pop-ups and texts in words.
  QString describe() const;

  // Single movements, at points of the stage. Nothing is waited for.
  void touch(const QPointF& at, double seconds = 0);
  void stroke(const QPointF& from, const QPointF& to, bool fling = false);
  // Until what moves has come to rest.
  void rest();

 private:
  [[noreturn]] void giveUp(const QString& what, Line line) const;
  bool comesTrue(const std::function<bool()>& holds, double seconds);
  QPointF reach(const Target& target);
  Element& around(const Target& target, const Target& kind);
  bool isAtForm();
  void fillInForm(const Merchant& merchant);
  QRectF listArea(Line line);
  void scrollToTop(Line line);
  bool scrollOn(Line line);

  int backs_ = 0;  // in a row
};

}  // namespace velmora
