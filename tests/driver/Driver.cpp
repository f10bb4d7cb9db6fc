#include "driver/Driver.h"

#include "desk/BrokerRegistrationManager.h"
#include "driver/Sight.h"
#include "events/SessionEvents.h"
#include "localserver/web/WebServices.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"
#include "runtime/TextField.h"
#include "shell/guide/GuideView.h"
#include "shell/launch/IMLaunch.h"
#include "shell/login/LoginView.h"
#include "shell/session/MainScreen.h"
#include "test_support/Support.h"
#include "ui/alerts/PassingHint.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr qint64 STEP_MS = 100;  // wait() advances the app's clock in such steps; the server can answer after each
constexpr double MOTION = 0.7;   // seconds until a new screen or pop-up has stopped moving
// In seconds. Together with rest(), this is longer than the two seconds that a list waits before it loads another page.
constexpr double LIST_PAUSE = 1.5;
constexpr int STROKE_STEPS = 8;
constexpr int MOST_STROKES = 500;
constexpr int MOST_BACKS = 30;

template <class Screen>
bool isCurrent() {
  return dynamic_cast<const Screen*>(ViewNavigator::instance().currentView().get()) != nullptr;
}

QStringList wordsOf(const Sight::Things& things) {
  QStringList words;
  for (const Sight::Thing& thing : things) words += thing.text;
  return words;
}

}  // namespace

// Login and start

void Driver::logIn(const Merchant& merchant, Line line) {
  startLogin(merchant);
  const auto user = Framework::getInstance().bean<UserInfo>("userInfo");
  if (!comesTrue([&] { return isCurrent<MainScreen>() && user->status == UserInfo::ONLINE; }, PATIENCE))
    giveUp(QString("%1 does not get to the main screen").arg(merchant.account), line);
  // Prevent or close the offer of a check-in, which a broker's desk makes as soon as the phone has a position. A test
  // about this offer calls startLogin() in place of logIn().
  if (!std::exchange(BrokerRegistrationManager::getInstance().showOperationsFlag, false))
    PopUpManager::getInstance().cleanPool();
  rest();
}

void Driver::startLogin(const Merchant& merchant) {
  waitUntil([this] { return !shows(a<IMLaunch>()); });
  PopUpManager::getInstance().cleanPool();
  for (int page = 0; isCurrent<GuideView>() && page < MOST_STROKES; ++page) tap(a<GuideView>());
  const auto atForm = [this] { return isAtForm(); };
  // Logs out a second time if necessary: during an automatic login there is no user to log out yet, and the login
  // starts again.
  for (int attempt = 0; attempt < 2 && !isAtForm(); ++attempt) {
    ViewNavigator::instance().popAllView();  // closes forms without saving their texts
    Framework::getInstance().broadcast(IMEvent::CHANGE_USER);
    comesTrue(atForm, PATIENCE);
  }
  waitUntil(atForm);
  try {
    fillInForm(merchant);
    if (isAtForm()) return tap("登录");
  } catch (const Stuck&) {
    if (isAtForm()) throw;
  }
  // The login form has closed by itself, because the app has reconnected the previous merchant. Log that merchant out,
  // and begin again.
  startLogin(merchant);
}

void Driver::fillInForm(const Merchant& merchant) {
  const auto trade = ViewNavigator::instance().getViewByClass<LoginView>()->chooseIndustry;
  type(a<TextField>().nth(0), merchant.account);
  type(a<TextField>().nth(1), merchant.password);
  // Tries again if a late hint closes the list of trades.
  for (int attempt = 0; attempt < 5 && trade->text() != merchant.trade; ++attempt) {
    tap(a<TextField>().nth(2));
    if (const auto found = Sight(stage()).reached(merchant.trade); !found.empty()) touch(found.front().middle());
    rest();
  }
}

bool Driver::isAtForm() {
  const auto form = ViewNavigator::instance().getViewByClass<LoginView>();  // null if it has just closed
  return isCurrent<LoginView>() && form && !form->loggingIn();
}

void Driver::restart(const QStringList& arguments) {
  Phone::restart(arguments);
  waitUntil([this] { return !shows(a<IMLaunch>()); });
  rest();
}

// Actions

void Driver::tap(const Target& target) {
  longPress(target, 0);
}

void Driver::tapTwice(const Target& target) {
  const QPointF at = reach(target);
  touch(at);
  wait(0.15);
  touch(at);
  rest();
}

void Driver::longPress(const Target& target, double seconds) {
  touch(reach(target), seconds);
  rest();
}

void Driver::drag(const Target& target, const QPointF& way) {
  const QPointF from = reach(target);
  stroke(from, from + QPointF(way.x() * stage().width(), way.y() * stage().height()), true);
  rest();
}

void Driver::type(const Target& field, const QString& text) {
  const Target anyField = a<TextField>(field.line);
  const QPointF at = reach(field);
  const bool isField = anyField.test(*Sight(stage()).reached(field).front().element);
  touch(isField || field.test ? at : reach(anyField.near(field.text)));
  auto* const focus = dynamic_cast<TextField*>(stage().focus());
  if (!focus) giveUp("a tap on " + field.description() + " lets nobody type", field.line);
  focus->selectAll();
  text.isEmpty() ? focus->pressKey(Qt::Key_Backspace) : focus->insertText(text);
  rest();
}

void Driver::pressEnter(Line line) {
  auto* const focus = dynamic_cast<TextField*>(stage().focus());
  if (!focus) giveUp("no field has the keyboard", line);
  focus->pressKey(Qt::Key_Return);
  rest();
}

bool Driver::back(Line line) {
  if (++backs_ > MOST_BACKS) giveUp("the back key leads nowhere", line);
  // The merchant only presses the key after a new pop-up or screen has come to rest.
  const auto isHeeded = [this] {
    for (int i = 0; i < stage().numChildren(); ++i)
      if (const Element& layer = *stage().childAt(i); layer.name == "popups" && !layer.mouseChildren) return false;
    return !ViewNavigator::instance().isViewMotioning;
  };
  comesTrue(isHeeded, PATIENCE);
  if (const TinyAlertView& hint = TinyAlertView::instance(); hint.showing() && !hint.isBusy())
    stage().pressKey(KeyEvent::BACK);
  const bool taken = stage().pressKey(KeyEvent::BACK);
  rest();
  return taken;
}

void Driver::tapNotification(const QString& text, Line line) {
  if (!comesTrue([&] { return openNotification(text); }, PATIENCE))
    giveUp(QString("no notification says \"%1\", only [%2]").arg(text, notifications().join(" | ")), line);
  rest();
}

void Driver::touch(const QPointF& at, double seconds) {
  backs_ = 0;
  stage().validateNow();
  stage().touchDown(at);
  if (seconds > 0) wait(seconds);
  stage().touchUp(at);
}

void Driver::stroke(const QPointF& from, const QPointF& to, bool fling) {
  stage().validateNow();
  stage().touchDown(from);
  for (int i = 1; i <= STROKE_STEPS; ++i) {
    Clock::instance().advance(Clock::FRAME_MS / 2);
    stage().touchMove(from + (to - from) * i / STROKE_STEPS);
  }
  if (!fling) Clock::instance().advance(2 * STEP_MS);
  stage().touchUp(to);
}

void Driver::readHints() {
  const TinyAlertView& hint = TinyAlertView::instance();
  const auto stays = [&] { return hint.showing() && hint.onceGone; };
  const auto isReading = [&] { return PassingHint::instance().stage() || (hint.showing() && !hint.isBusy()); };
  comesTrue([&] { return !isReading() || stays(); }, READING);
  if (!stays()) return;
  wait(1);
  touch(hint.toStage({hint.width() / 2, hint.height() / 2}));
  wait(1);  // the merchant looks before tapping there again
}

QPointF Driver::reach(const Target& target) {
  readHints();
  Sight::Things found;
  std::optional<QPointF> before;
  // The target must also stand still: a touch on a moving list would only stop it.
  const auto isThere = [&] {
    found = Sight(stage()).reached(target);
    const auto now = found.empty() ? std::nullopt : std::optional(found.front().element->toStage({0, 0}));
    return std::exchange(before, now) == now && now && !ViewNavigator::instance().isViewMotioning;
  };
  if (!comesTrue(isThere, PATIENCE))
    giveUp(target.description() + (shows(target) ? " cannot be reached" : " is not on the screen"), target.line);
  if (found.size() > 1)
    giveUp(QString("%1 is there %2 times: say near() or nth()").arg(target.description()).arg(found.size()),
           target.line);
  return found.front().middle();
}

// Lists

QRectF Driver::listArea(Line line) {
  readHints();
  std::optional<Sight::Thing> list;
  if (!comesTrue([&] { return (list = Sight(stage()).scrollArea()).has_value(); }, PATIENCE))
    giveUp("no list can be reached", line);
  return list->area;
}

// Uses the mouse wheel, which does not refresh the list as a pull does.
void Driver::scrollToTop(Line line) {
  stage().wheel(listArea(line).center(), std::numeric_limits<int>::max());
  rest();
}

// Scrolls down by half the height of the list. Returns false at its end.
bool Driver::scrollOn(Line line) {
  const auto position = [&] {
    listArea(line);
    return *scrollPositionOf(*Sight(stage()).scrollArea()->element);
  };
  const double before = position();
  // At the end of the list, the first stroke only requests the next page.
  for (int attempt = 0; attempt < 2; ++attempt) {
    const QRectF area = listArea(line);
    const QPointF way(0, area.height() / 4);
    stroke(area.center() + way, area.center() - way);
    rest();
    if (position() > before + 1) return true;
    wait(LIST_PAUSE);
  }
  return false;
}

void Driver::pull(Line line) {
  scrollToTop(line);
  const QRectF area = listArea(line);
  const QPointF from(area.center().x(), area.top() + area.height() / 8);
  stroke(from, from + QPointF(0, stage().height() / 2));
  rest();
}

void Driver::scrollTo(const Target& target) {
  const auto isThere = [&] { return !Sight(stage()).reached(target).empty(); };
  listArea(target.line);
  if (!isThere()) scrollToTop(target.line);
  for (int strokes = 0; !isThere(); ++strokes)
    if (strokes == MOST_STROKES || (!scrollOn(target.line) && !isThere()))
      giveUp(target.description() + " is not in the list", target.line);
}

QStringList Driver::scrollToEnd(Line line) {
  std::map<std::pair<int, int>, QString> byPlace;
  const auto read = [&] {
    listArea(line);
    const Sight sight(stage());
    const Sight::Thing list = *sight.scrollArea();
    const double offset = *scrollPositionOf(*list.element) - list.area.top();
    // Replace the texts that were read earlier in this part of the list. One of them may have disappeared, such as the
    // prompt "加载更多" (load more), which is there only until the next page has loaded.
    byPlace.erase(byPlace.lower_bound({qRound(list.area.top() + offset), 0}), byPlace.end());
    for (const Sight::Thing& one : sight.texts(list.element))
      if (const QPointF at = one.element->toStage({0, 0}); at.y() >= list.area.top() || byPlace.empty())
        byPlace[{qRound(at.y() + offset), qRound(at.x())}] = one.text;
  };
  scrollToTop(line);
  int strokes = 0;
  do {
    if (++strokes > MOST_STROKES) giveUp("the list has no end", line);
    read();
  } while (scrollOn(line));
  QStringList all;
  for (const auto& [place, text] : byPlace) all += text;
  return all;
}

// Time

void Driver::wait(double seconds) {
  settle();
  for (qint64 left = qRound64(seconds * 1000); left > 0; left -= STEP_MS) {
    Clock::instance().advance(std::min(left, STEP_MS));
    settle();
  }
}

void Driver::rest() {
  wait(MOTION);
  comesTrue([] { return !ViewNavigator::instance().isViewMotioning; }, PATIENCE);
}

bool Driver::comesTrue(const std::function<bool()>& holds, double seconds) {
  const qint64 end = Clock::instance().ticks() + qRound64(seconds * 1000);
  for (settle(); !holds(); wait(STEP_MS / 1000.0))
    if (Clock::instance().ticks() >= end) return false;
  return true;
}

void Driver::waitUntil(const std::function<bool()>& holds, double seconds, Line line) {
  if (!comesTrue(holds, seconds)) giveUp(QString("waited %1 s in vain").arg(seconds), line);
}

void Driver::see(const Target& target, double seconds) {
  if (!comesTrue([&] { return shows(target); }, seconds))
    giveUp(target.description() + " is not on the screen", target.line);
}

// Reading the screen

bool Driver::shows(const Target& target) {
  wait(Clock::FRAME_MS / 1000.0);
  return !Sight(stage()).seen(target).empty();
}

QStringList Driver::texts() {
  wait(Clock::FRAME_MS / 1000.0);
  return wordsOf(Sight(stage()).texts());
}

QString Driver::hint() {
  settle();
  TinyAlertView& hint = TinyAlertView::instance();
  if (!hint.showing()) return PassingHint::instance().texts().join('\n');
  stage().validateNow();
  // Read the label itself: a hint that has just come up is still transparent.
  return static_cast<const TextLabel&>(*hint.prompLabel->childAt(0)).block().plainText();
}

QStringList Driver::popUp() {
  settle();
  // A pop-up that has just opened is not visible yet.
  if (PopUpManager::getInstance().numWindows() > 0) wait(2 * STEP_MS / 1000.0);
  Sight::Things things = Sight(stage()).texts();
  std::erase_if(
      things, [](const Sight::Thing& one) { return !one.inPopUp || TinyAlertView::instance().contains(one.element); });
  return wordsOf(things);
}

QStringList Driver::reported(const QString& key) {
  wait(ReportLog::AUTO_UPLOAD_TIMER_SECONDS + 1);
  return server.get<localserver::WebServices>().reports.filter("&k=" + key + '&');
}

QString Driver::screen() const {
  const View* const view = ViewNavigator::instance().currentView().get();
  return view ? className(typeid(*view)) : QString();
}

Element& Driver::around(const Target& target, const Target& kind) {
  see(target);
  for (Element* one = Sight(stage()).seen(target).front().element; one; one = one->parent())
    if (kind.test(*one)) return *one;
  giveUp(target.description() + " lies in no " + kind.text, target.line);
}

QImage Driver::picture() const {
  QImage frame = stage().picture();
  QPainter painter(&frame);
  painter.setCompositionMode(QPainter::CompositionMode_DestinationOver);
  painter.fillRect(frame.rect(), Qt::white);
  painter.end();
  frame.reinterpretAsFormat(QImage::Format_RGB32);
  return frame;
}

void Driver::savePicture(const QString& file) const {
  if (!picture().save(file)) throw Stuck("cannot write " + file.toStdString());
}

QString Driver::describe() const {
  QStringList below, above;
  for (const Sight::Thing& thing : Sight(stage()).texts()) (thing.inPopUp ? above : below) += thing.text.left(80);
  QString words = QString("on the screen (%1): %2").arg(screen(), below.join(" | "));
  if (PopUpManager::getInstance().numWindows() > 0) words += "\nin the pop-up: " + above.join(" | ");
  return words;
}

void Driver::giveUp(const QString& what, Line line) const {
  throw Stuck(
      QString("%1:%2: %3\n%4").arg(line.file_name(), QString::number(line.line()), what, describe()).toStdString());
}

}  // namespace velmora
