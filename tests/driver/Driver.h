#pragma once

#include <QtGui/QImage>

#include "driver/Merchants.h"
#include "driver/Phone.h"
#include "driver/Target.h"

namespace velmora {

// Uses the app as a merchant does: taps, types, and reads the screen.
//
// Each action waits until its target can be touched, and afterwards until the server has answered and new screens and
// pop-ups have opened. These waits take hardly any real time, since the app's clock is simulated. An impossible action
// throws Stuck, which names the line of the test and describes the screen.
class Driver : public Phone {
 public:
  using Line = Target::Line;
  struct Stuck : std::runtime_error {
    using std::runtime_error::runtime_error;
  };
  static constexpr double PATIENCE = 5;  // seconds that an action waits for its target
  static constexpr double READING = 60;  // seconds that an action waits for hints to disappear

  Driver() : Phone(Options()) {}
  explicit Driver(const Options& options) : Phone(options) {}

  // Goes to the main screen, wherever the app is, through the guide and the login form. Logs out the previous merchant.
  void logIn(const Merchant& merchant, Line line = Line::current());
  // Like logIn(), but only up to the tap on "登录".
  void startLogin(const Merchant& merchant);
  // Starts the app again, and waits until the splash screen is gone. By then, a remembered merchant is logged in,
  // unless the server is slow.
  void restart(const QStringList& arguments = {});

  void tap(const Target& target);
  // Taps twice quickly, as people do with a mouse, or when nothing seems to happen.
  void tapTwice(const Target& target);
  void longPress(const Target& target, double seconds = 1);
  // Drags by a share of the screen's width and height: {-0.5, 0} slides a row to the left by half the width.
  void drag(const Target& target, const QPointF& way);
  // Replaces the text of a field by `text`. `field` is the field's prompt or present text, or else a text near the
  // field.
  void type(const Target& field, const QString& text);
  void pressEnter(Line line = Line::current());
  // Presses the back key. Returns false if the app does not handle the key. Throws Stuck after too many presses without
  // a touch in between, so that no test runs for ever.
  bool back(Line line = Line::current());
  void tapNotification(const QString& text, Line line = Line::current());

  // These three functions scroll the screen's main list: the largest one that can be touched.
  void pull(Line line = Line::current());
  void scrollTo(const Target& target);
  // Scrolls a list from its top to its end, and loads its pages on the way. Returns all its texts.
  QStringList scrollToEnd(Line line = Line::current());

  // Lets the app's time pass, with the server answering meanwhile.
  void wait(double seconds);
  void waitUntil(const std::function<bool()>& holds, double seconds = PATIENCE, Line line = Line::current());
  // Waits until the target is on the screen.
  void see(const Target& target, double seconds = PATIENCE);

  // shows() and texts() first let the app and the server finish their work. Things behind a pop-up count as visible.
  bool shows(const Target& target);
  QStringList texts();
  // Returns the text of the hint in the middle of the screen. If there is none, returns the passing hints at the top,
  // one in each line; empty if there are none, either.
  QString hint();
  // Waits until no hint is left. Taps on one that does not disappear by itself.
  void readHints();
  // Returns the texts of all pop-ups except hints: the message of an alert, then its buttons.
  QStringList popUp();
  QString alert() { return popUp().value(0); }
  // Waits until the app has uploaded its usage reports, and returns those with this key.
  QStringList reported(const QString& key);
  // Returns the class name of the current screen.
  QString screen() const;
  // Returns the widget that is the target or contains it. So a test can read a state that no text shows, such as that
  // of a switch: get<ToggleSwitch>(a<ToggleSwitch>().nth(0)).
  template <class Widget>
  Widget& get(const Target& target = a<Widget>()) {
    return dynamic_cast<Widget&>(around(target, a<Widget>()));
  }
  QImage picture() const;
  void savePicture(const QString& file) const;
  // Describes the screen, the pop-ups and the texts, for error messages.
  QString describe() const;

  // Finger gestures at stage coordinates. They wait neither for a widget to appear nor for the app's reaction.
  void touch(const QPointF& at, double seconds = 0);
  void stroke(const QPointF& from, const QPointF& to, bool fling = false);
  // Waits until new screens and pop-ups have stopped moving. A list may still be scrolling.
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

  int backs_ = 0;  // presses of the back key in a row
};

}  // namespace velmora
