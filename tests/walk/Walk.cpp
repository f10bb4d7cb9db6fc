#include "Walk.h"

#include <QtCore/QUrlQuery>

#include "driver/actions/Road.h"
#include "driver/actions/UserActions.h"
#include "forms/fields/ParmComboBox.h"
#include "localserver/calls/Forgery.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/chat/OrdersService.h"
#include "localserver/chat/PayResults.h"
#include "localserver/chat/SiteNotices.h"
#include "localserver/leads/Leads.h"
#include "localserver/people/SmsCodes.h"
#include "localserver/posts/ClickPromotions.h"
#include "localserver/posts/Elsewhere.h"
#include "localserver/shop/Appointments.h"
#include "localserver/shop/ShopComments.h"
#include "localserver/zp/MessageStream.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"
#include "platform/Invocation.h"
#include "runtime/Assets.h"
#include "runtime/BusyIndicator.h"
#include "runtime/ListBase.h"
#include "runtime/Picture.h"
#include "runtime/TextField.h"
#include "screens/GuidePicture.h"
#include "shell/login/LoginView.h"
#include "shell/session/MainScreen.h"
#include "test_support/StandInWebEngine.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"
#include "user/Profile.pb.h"
#include "utils/WebLink.h"
#include "zp/ZPEvents.h"
#include "zp/batch/Batch.h"

namespace velmora {
namespace {

constexpr int STEPS_TO_INSPECTION = 50;
constexpr int STEPS_TOLD = 25;
constexpr int LONGEST_COVER = 180;  // seconds: more than a screen's requests take, with all their tries
constexpr int LONGEST_LOGIN = 20;   // seconds: most of its steps wait for the one before, and each answer may be late
constexpr int TRIES_TO_LEAVE = 8;   // back keys per screen: some only close a panel, or open a question
constexpr double DOOR_WEIGHT = 0.15;
constexpr double PAUSES[] = {0, 0.02, 0.2, 0.7, 0.7, 0.7, 0.7, 0.7};
constexpr qint64 WRONG_CLOCKS[] = {0, 0, -2 * 60, -7 * 60, 24 * 3600};  // how wrong customers' clocks are, in seconds
constexpr double ABSENCES[] = {0.1, 1, 2.5, 4};
constexpr int FIRST_ROWS = 8;  // the rows of a list that are visible at once
constexpr int JUMBLES[] = {0, 0, 300, 1500};
constexpr qint64 AN_HOUR_MS = 3'600'000;

const QString TEXTS[] = {"",     " ",           "0",          "-1",        "12.5",           "99999999999999999999",
                         "你好", "13800001002", "a|b$c,d;%1", "😀\n第二行", "<b>&amp;'\"</i", QString(600, u'久')};
// Values that forms accept, so that the walk gets past their checks.
const QString NUMBERS[] = {"1", "2", "5", "20", "80", "3000"};
// The number makes each sentence different. Otherwise the Eye, which checks that no typed text is lost, could mistake
// one text for another. The number is near the beginning, since a field may cut off the end.
const QString SENTENCE = "第%1处位置好交通方便欢迎来电了解详细情况";
constexpr qint64 PHONE_NUMBER = 13800001002;

ViewNavigator& screens() {
  return ViewNavigator::instance();
}

bool hasPopUp() {
  return PopUpManager::getInstance().numWindows() > 0;
}

quint64 loggedIn() {
  return Framework::getInstance().bean<UserInfo>("userInfo")->selfUid.toULongLong();
}

// Whether the login form is in front. The back key does not lead to the screens below it, only a login does.
bool isAtForm() {
  return dynamic_cast<LoginView*>(screens().currentView().get()) != nullptr;
}

bool isNewRecruiterAtHome() {
  const bool recruits = Framework::getInstance().bean<UserInfo>("userInfo")->industryId == BaseIdentityChooseType::ZP;
  return recruits && loggedIn() == demo::NEW_RECRUITER.uid &&
         dynamic_cast<MainScreen*>(screens().currentView().get()) && !hasPopUp();
}

bool invitesTap(const Sight::Thing& thing) {
  return !thing.text.isEmpty() || thing.element->hasEventListener(TouchEvent::CLICK) ||
         thing.element->hasEventListener(TouchEvent::DOWN);
}

// Returns a name for a thing on the screen. The name is the same in each run, and for all rows of a list.
QString nameOf(const Sight::Thing& thing) {
  static const QRegularExpression digits("\\d+");
  QString name = QString(thing.text).remove(digits).left(12);
  for (const Element* one = thing.element; one->parent(); one = one->parent())
    if (const auto* const list = dynamic_cast<const ListBase*>(one->parent()); list && list->maxScrollPosition() > 0)
      return QString("%1 of a %2").arg(className(typeid(*thing.element->parent())), className(typeid(*one)));
  if (!name.isEmpty()) return '"' + name + '"';
  return QString("%1 %2").arg(className(typeid(*thing.element))).arg(qRound(thing.area.x()));
}

QString wordsFor(const QPointF& at) {
  return QString("%1,%2").arg(qRound(at.x())).arg(qRound(at.y()));
}

}  // namespace

QString Walk::run() {
  const QScopedValueRollback<QString> forged(localserver::forgedLink);
  app_.server.get<localserver::ChatServer>().customers.pace = localserver::Pace::instant();
  photo_ = app_.folder.filePath("photo.jpg");
  app_.savePicture(photo_);
  window_.emplace(app_.stage());
  QString wrong;
  try {
    prepareServer();
    if (below(2)) logIn(plan_.merchant);  // otherwise the walk begins with the guide
    for (int taken = 1; taken <= plan_.steps; ++taken) {
      step();
      if (taken % STEPS_TO_INSPECTION == 0 || taken == plan_.steps) inspect();
      look();
    }
    balanceTheBooks();
    return {};
  } catch (const Finding& finding) {
    wrong = finding.text;
  } catch (const Driver::Stuck& stuck) {
    wrong = QString(stuck.what()).section('\n', 0, 0);
  } catch (const std::exception& error) {
    wrong = QString("an exception: ") + error.what();
  }
  return QString("%1\n%2\nafter:\n  %3")
      .arg(wrong, app_.describe(), trail_.last(std::min<qsizetype>(STEPS_TOLD, trail_.size())).join("\n  "));
}

// Randomly prepares rare situations: codes by text message, pinned posts, customers' devices with wrong clocks, and
// answers that arrive in the wrong order.
void Walk::prepareServer() {
  using namespace localserver;
  app_.server.get<ClickPromotions>().asksForCode = below(2);
  for (const Post& post : app_.server.get<People>().find(plan_.merchant.uid)->posts)
    if (below(3) == 0) app_.server.get<Posts>().standing(post).top = Standing::RUNNING;
  for (const Person* const customer : app_.server.get<People>().all())
    if (!customer->isMerchant()) app_.server.get<ChatServer>().messages.misset(customer->uid, anyOf(WRONG_CLOCKS));
  jumble_ = anyOf(JUMBLES);
  mendServer();
}

void Walk::step() {
  static constexpr std::pair<int, void (Walk::*)()> USER_ACTIONS[] = {
      {200, &Walk::tapSomething},   {20, &Walk::tapAnywhere}, {40, &Walk::drag},          {30, &Walk::write},
      {30, &Walk::goBack},          {2, &Walk::pressMenu},    {3, &Walk::switchAway},     {1, &Walk::sleep},
      {6, &Walk::openNotification}, {3, &Walk::changeUser},   {1, &Walk::restart},        {8, &Walk::idle},
      {30, &Walk::spoilCall},       {10, &Walk::delayChange}, {10, &Walk::releaseAnswer}, {14, &Walk::hearFromCustomer},
      {3, &Walk::breakLine},        {60, &Walk::fillIn},      {25, &Walk::doUserAction},  {6, &Walk::workElsewhere}};
  if (!plan_.forged.isEmpty()) localserver::forgedLink = anyOf(plan_.forged);
  if (app_.hasExited) return restart();
  if ((isAtForm() || !screens().getViewByClass<MainScreen>()) && below(6) == 0) return logIn(plan_.merchant);
  if (isNewRecruiterAtHome() && below(3) == 0) return beginRecruiting();
  if (app_.album.isEmpty() && below(2)) app_.album = {below(4) ? photo_ : photo_ + ".missing"};

  int lot = below(std::accumulate(std::begin(USER_ACTIONS), std::end(USER_ACTIONS), 0,
                                  [](int sum, auto action) { return sum + action.first; }));
  const auto action = std::ranges::find_if(USER_ACTIONS, [&](auto one) { return (lot -= one.first) < 0; });
  (this->*action->second)();
  app_.wait(anyOf(PAUSES));
}

void Walk::note(const QString& action) {
  trail_ += QString("%1: %2").arg(front(), action);
  if (plan_.aloud) std::fprintf(stderr, "%4d %s\n", int(trail_.size()), qUtf8Printable(trail_.last()));
}

void Walk::look() {
  if (const auto same = window_->equalsWhole(); !same) throw Finding{QString("painted in parts: ") + same.message()};
  if (!app_.log.errors.isEmpty()) throw Finding{"an error at the edge of the loop: " + app_.log.errors.join('\n')};
  app_.server.inspect();
  // Complaints do not count if the server sends forged links, since the app may send these links back to the server.
  if (const QStringList& complaints = app_.server.calls.complaints; plan_.forged.isEmpty() && !complaints.isEmpty())
    throw Finding{"the server complains of " + complaints.join('\n')};
  lookAtLinks();
  if (const QStringList wrong = eye_.takeFindings(); !wrong.isEmpty()) throw Finding{wrong.join('\n')};
  app_.log.lines.clear();
  if (!app_.screen().isEmpty()) ++reached_[app_.screen()];
  // Tabs and the side menu count as screens, too.
  const Sight sight(app_.stage());
  for (const Sight::Thing& thing : sight.seen(a<View>()))
    if (thing.element != screens().currentView().get()) ++reached_[className(typeid(*thing.element))];
  if (hasPopUp()) ++reached_[front()];
  lookAtWhatOthersNamed(sight);
}

// Waits until the app has told the merchant how each change under way has ended, or that this is unknown. Throws a
// Finding if the Eye has found a fault, such as a wrong result.
void Walk::balanceTheBooks() {
  if (const QStringList wrong = eye_.close(); !wrong.isEmpty()) throw Finding{wrong.join('\n')};
}

// Checks the pictures that come from servers and customers. The app must not show private files of this device, or keep
// huge pictures in memory.
void Walk::lookAtWhatOthersNamed(const Sight& sight) {
  // The greatest number of pixels that a picture may have, as a multiple of a square whose side is the longer side of
  // the picture's frame. A little more than the app's own limit in PictureLoad.cpp, which allows for thin pictures:
  // they cover their frame, and extend far beyond it.
  constexpr double MOST_SQUARES = 17;
  const auto isOwn = [this](const QString& file) { return file.startsWith(app_.folder.path()); };
  for (const Sight::Thing& thing : sight.things()) {
    const auto* const picture = dynamic_cast<const Picture*>(thing.element);
    if (!picture || picture->source().isEmpty() || Assets::isPackaged(picture->source())) continue;
    const QString place = className(typeid(*picture->parent()));
    if (!isOwn(picture->source()) && webLink(picture->source()).isEmpty())
      throw Finding{QString("%1 shows %2").arg(place, picture->source())};
    const double side = std::ceil(toPixels(std::max(picture->width(), picture->height())));
    const QSize size = picture->image().size();
    if (size.width() / side * size.height() / side > MOST_SQUARES)
      throw Finding{QString("%1 keeps %2 x %3 pixels").arg(place).arg(size.width()).arg(size.height())};
    doors_.insert(place);
  }
}

// Checks the links that the app has opened in the browser, or in a web page of its own.
void Walk::lookAtLinks() {
  const QString place = trail_.isEmpty() ? QString() : trail_.last().section(':', 0, 0);
  QStringList links = StandInWebEngine::newest ? StandInWebEngine::newest->loaded : QStringList();
  for (; opened_ < app_.opened.size(); ++opened_) links += app_.opened[opened_].toString();
  for (const QString& link : links) {
    const QString order = QUrlQuery(link.section("#paramstr@", 1)).queryItemValue("orderId");
    if (!order.isEmpty() && !orders_.contains(order)) orders_ += order;
    const bool isForeignFile = QUrl(link).isLocalFile() && !link.contains(app_.folder.path());
    if (!isForeignFile &&
        std::ranges::none_of(plan_.forged, [&](const QString& forged) { return link.startsWith(forged); }))
      continue;
    if (!link.startsWith(app_.server.webAddress() + '/')) throw Finding{QString("%1 opens %2").arg(place, link)};
    doors_.insert(place + " (link)");
  }
  if (app_.log.lines.contains("该链接无法打开")) doors_.insert(place + " (link refused)");
  if (app_.log.lines.contains("plays a voice")) doors_.insert(place + " (voice)");
}

// Returns the class name of the topmost pop-up, or else of the screen.
QString Walk::front() const {
  const Element* const popUp = Sight(app_.stage()).popUp();
  return popUp ? className(typeid(*popUp)) : app_.screen();
}

QPointF Walk::anyPoint() {
  const double x = chance_.bounded(app_.stage().width());
  return {x, chance_.bounded(app_.stage().height())};
}

// Actions of the merchant

void Walk::tapSomething() {
  const Sight sight(app_.stage());
  const QString place = front();
  std::map<QString, std::vector<QPointF>> points;
  for (const Sight::Thing& thing : sight.things())
    if (invitesTap(thing) && thing.element->name != "popups" && sight.isReached(thing))
      points[nameOf(thing)].push_back(thing.middle());
  if (points.empty()) return tapAnywhere();

  const auto weightOf = [&](const QString& name) {
    const Spot& spot = spots_[place + name];
    return std::pow(1 + spot.taps, -3) + (spot.isDoor ? DOOR_WEIGHT : 0);
  };
  double sum = 0;
  QString chosen;
  for (const auto& [name, where] : points)
    if (sum += weightOf(name); chance_.bounded(sum) <= weightOf(name)) chosen = name;

  const QPointF at = anyOf(points[chosen]);
  const int manner = below(12), depth = screens().numViews();
  note(QString("%1 %2 at %3").arg(manner == 0 ? "hold" : manner == 1 ? "tap twice" : "tap", chosen, wordsFor(at)));
  app_.touch(at, manner == 0 ? 1.5 : 0);
  if (manner == 1) app_.touch(at);
  app_.settle();
  Spot& spot = spots_[place + chosen];
  ++spot.taps;
  spot.isDoor = spot.isDoor || screens().numViews() > depth || (hasPopUp() && front() != place);
}

void Walk::tapAnywhere() {
  const QPointF at = anyPoint();
  note("tap at " + wordsFor(at));
  app_.touch(at);
}

void Walk::drag() {
  static constexpr QPointF WAYS[] = {{0, -1}, {0, -1}, {0, 1}, {0, 1}, {-1, 0}, {1, 0}};
  const QPointF from = anyPoint(), way = anyOf(WAYS);
  const QPointF to = from + way * chance_.bounded(app_.stage().width());
  note(QString("drag from %1 to %2").arg(wordsFor(from), wordsFor(to)));
  app_.stroke(from, to, below(2));
}

void Walk::write() {
  const Sight::Things fields = Sight(app_.stage()).reached(a<TextField>());
  if (fields.empty()) return tapSomething();
  const QPointF at = anyOf(fields).middle();
  const QString text = anyOf(TEXTS);
  note(QString("write \"%1\" at %2").arg(text.left(20).simplified(), wordsFor(at)));
  app_.touch(at);
  const auto field = [this] { return dynamic_cast<TextField*>(app_.stage().focus()); };
  if (field() && below(2)) field()->selectAll();
  if (field()) field()->insertText(text);
  if (field() && below(2)) field()->pressKey(Qt::Key_Return);
}

// Fills in the empty fields that are visible, with values that the form accepts.
void Walk::fillIn() {
  std::vector<std::pair<QPointF, QString>> entries;
  for (const Sight::Thing& thing : Sight(app_.stage()).reached(a<TextField>()))
    if (static_cast<const TextField*>(thing.element)->text().isEmpty())
      entries.emplace_back(thing.middle(), entryFor(thing.text));
  const Sight::Things choices = Sight(app_.stage()).reached(a<ParmComboBox>());
  if (entries.empty() && choices.empty()) return tapSomething();
  note("fill in the form");
  const auto field = [this] { return dynamic_cast<TextField*>(app_.stage().focus()); };
  for (const auto& [at, text] : entries) {
    app_.touch(at);
    if (field()) field()->insertText(text);
    if (field() && field()->text().isEmpty()) field()->insertText(anyOf(NUMBERS));  // the field takes only numbers
  }
  const auto tap = [this](const QPointF& at) {
    app_.touch(at);
    app_.rest();
  };
  for (const Sight::Thing& choice : choices) {
    tap(choice.middle());
    if (const auto done = Sight(app_.stage()).reached("确定"); !done.empty()) tap(done.front().middle());
  }
  if (const auto button = Sight(app_.stage()).reached("发布"); !button.empty() && below(2))
    tap(button.front().middle());
}

QString Walk::entryFor(const QString& prompt) {
  using namespace localserver;
  static const QRegularExpression phone("电话|手机");
  if (prompt.contains(phone)) return QString::number(PHONE_NUMBER + below(5));
  const Person* const merchant = app_.server.get<People>().find(loggedIn());
  if (!merchant || !prompt.contains("验证码")) return SENTENCE.arg(++sentences_);
  const quint64 mobile = merchant->profile.value(proto::user::USER_FIELD_MOBILE).toULongLong();
  return QString::fromStdString(app_.server.get<SmsCodes>().sentTo(mobile));
}

// Presses the back key. A form with unsaved text must not close without a question.
void Walk::goBack() {
  note("back");
  const int depth = screens().numViews();
  const bool shouldLeave = depth > 1 && !hasPopUp() && !screens().isViewMotioning;
  const std::shared_ptr<View> form = screens().currentView();
  const bool mayClose = !form || hasPopUp() || screens().isViewMotioning || !cover().isEmpty();
  const bool holdsWords = !mayClose && !form->leaveQuestion().isEmpty();
  const bool wasLoggedIn = loggedIn() != 0;
  app_.stage().pressKey(KeyEvent::BACK);
  if (holdsWords) app_.rest();
  // A form with typed text must ask before it closes. It may close unasked only if its text was sent meanwhile, or if a
  // login on another device has led to the login form: the app then keeps the text.
  if (holdsWords && !(wasLoggedIn && isAtForm()) && form->destroyed() && !form->leaveQuestion().isEmpty())
    throw Finding{className(typeid(*form)) + " went unasked, with what was typed in it"};
  if (shouldLeave && screens().numViews() == depth && below(3) == 0) inspect();
}

void Walk::pressMenu() {
  note("menu key");
  app_.stage().pressKey(KeyEvent::MENU);
}

void Walk::switchAway() {
  note("to the background");
  app_.stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  hearFromCustomer();
  app_.wait(2);
  app_.stage().dispatchEvent(EventObject(Stage::ACTIVATE));
}

// Lets some hours pass, during which the phone sleeps.
void Walk::sleep() {
  const int hours = 1 + below(9);
  note(QString("%1 hours later").arg(hours));
  app_.stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  hearFromCustomer();
  app_.server.get<localserver::IMServer>().breakLines();
  Clock::instance().setManualTime(Clock::instance().now() + hours * AN_HOUR_MS);
  app_.stage().dispatchEvent(EventObject(Stage::ACTIVATE));
}

void Walk::openNotification() {
  if (below(2) == 0) {
    static const QStringList TYPES{
        "set",    "msg",   "fc_qfy",  "fc_sign",        "zp_apply",         "zp_rencai",        "zp_job",
        "zp_mgr", "zp_jl", "zp_post", "car_jiqiu_list", "car_shouche_list", "sh_newappointment"};
    const QString type = anyOf(TYPES);
    note("open a push " + type);
    lookAway();
    return Invocation::tell({QString(R"({"from":"mipush","messageType":"%1"})").arg(type)});
  }
  if (app_.notifications().isEmpty()) return hearFromCustomer();
  note("open a notification");
  lookAway();
  std::ignore = app_.openNotification(anyOf(app_.notifications()));
}

// Leaves the app for a moment, as if to look at the phone's own list of notifications.
void Walk::lookAway() {
  for (const char* event : {Stage::DEACTIVATE, Stage::ACTIVATE}) app_.stage().dispatchEvent(EventObject(event));
}

// Opens one of a new recruiter's first screens directly, since random taps hardly ever lead there.
void Walk::beginRecruiting() {
  note("begin to recruit");
  const int door = below(4);
  if (door == 0) Framework::getInstance().broadcast(ZPEvent::SHOW_BATCH_SHOP_VIEW_EVENT);
  if (door == 1) Invocation::tell({R"({"from":"mipush","messageType":"zp_rencai"})"});
  if (door > 1) Framework::getInstance().broadcast(ZPEvent::BATCH_PUBLISH_VIEW_EVENT, anyOf(SHOP_TYPES).code);
  app_.rest();
}

// Makes one of the changes in USER_ACTIONS, which random taps seldom reach. The server may refuse the change, answer
// late, or send nonsense.
void Walk::doUserAction() {
  std::vector<const UserAction*> his;
  for (const UserAction& action : USER_ACTIONS)
    if (action.merchant.uid == loggedIn()) his.push_back(&action);
  if (his.empty() || !screens().getViewByClass<MainScreen>()) return tapSomething();
  const UserAction& action = *anyOf(his);
  findWayOut();
  if (action.prepare && below(2)) action.prepare(app_.server);
  app_.album = {photo_};
  const localserver::Route call = app_.server[action.call].next();
  const int mishap = below(6);
  note(QString("on the road to %1, which will be %2")
           .arg(action.call, mishap == 0   ? "refused"
                             : mishap == 1 ? "late"
                             : mishap == 2 ? "unreadable"
                                           : "answered"));
  if (mishap == 0) call.refuse(0, "今天不行");
  if (mishap == 1) call.hold();
  if (mishap == 2) call.garble();
  try {
    followRoad(app_, action.road);
    const bool hearsNothing = mishap == 1 || mishap == 2;
    if (hearsNothing || below(2)) app_.wait(20);  // until the screen stops waiting
    if (below(3) == 0) correct();
    if (hearsNothing || below(2)) takeStep(app_, lastOf(action.road));
    if (!hearsNothing || below(2)) return;
    note("the same road once more");
    findWayOut();
    followRoad(app_, action.road);
  } catch (const Driver::Stuck&) {
    note("he does not get there");
  }
}

// Corrects a field that was sent, by typing a number into it.
void Walk::correct() {
  std::vector<QPointF> filled;
  for (const Sight::Thing& thing : Sight(app_.stage()).reached(a<TextField>()))
    if (!static_cast<const TextField*>(thing.element)->text().isEmpty()) filled.push_back(thing.middle());
  if (filled.empty()) return;
  note("correct what he has sent");
  app_.touch(anyOf(filled));
  if (auto* const field = dynamic_cast<TextField*>(app_.stage().focus())) field->insertText(anyOf(NUMBERS));
  app_.rest();
}

// Logs in again, often as another merchant. Answers that the server still holds back may arrive after this login.
void Walk::changeUser() {
  const Merchant other = anyOf(demo::MERCHANTS);
  // The trades that every merchant may choose. The server accepts as recruiters only merchants with a recruiter's
  // profile.
  constexpr Merchant OPEN_TRADES[] = {demo::BROKER, demo::DEALER, demo::SHOP, demo::OTHER};
  if (below(2)) balanceTheBooks();
  logIn(below(2) ? plan_.merchant : other.as(below(3) ? other.trade : anyOf(OPEN_TRADES).trade));
}

void Walk::restart() {
  note("restart");
  window_.reset();
  app_.restart();
  window_.emplace(app_.stage());
}

void Walk::logIn(const Merchant& merchant) {
  note(QString("log in as %1, %2").arg(merchant.account, merchant.trade));
  app_.rest();  // lets the result of the last action appear before the login
  look();
  mendServer();
  // Do not use the driver's logIn(): it would close what the desk opens automatically.
  app_.startLogin(merchant);
  leaveTheFormer();
  const auto user = Framework::getInstance().bean<UserInfo>("userInfo");
  app_.waitUntil([&] { return screens().getViewByClass<MainScreen>() && user->status == UserInfo::ONLINE; },
                 LONGEST_LOGIN);
  app_.rest();
}

// Answers the questions about unsaved text that the app asks at a login. The text is on screens that are still open
// from the previous login.
void Walk::leaveTheFormer() {
  const auto answer = [this](const char* one) {
    const auto found = Sight(app_.stage()).reached(one);
    if (found.empty()) return false;
    app_.touch(found.front().middle());
    app_.rest();
    return true;
  };
  while (isAtForm() && (answer("不保存") || answer("确定") || answer("取消"))) continue;
}

void Walk::idle() {
  const int seconds = below(3) ? 3 : 20;
  note(QString("wait %1 s").arg(seconds));
  app_.wait(seconds);
}

// Actions of the server and the customers

void Walk::spoilCall() {
  // The fault concerns all calls, or one that this merchant makes.
  std::set<QString> names;
  for (const localserver::Call& call : app_.server.calls.asked()) names.insert(call.name);
  QString name = names.empty() || below(2) ? "*" : anyOf(names);
  const int times = 1 + below(5), seed = 1 + below(1'000'000);
  const QString faults[] = {"silent", "hangup", "fail", "refuse", "garble", "garble %1", "garble %1", "garble %1"};
  const QString fault = below(4) ? anyOf(faults).replace("%1", QString::number(seed)) : "hold";
  // Put the call's name in quotes, since it may contain spaces. If the app has requested a picture, the name is the
  // picture's address. After a garbled answer, this can be any text.
  const QString sentence =
      QString(R"("%1" next %2 %3)").arg(name.replace('"', R"(""")"), QString::number(times), fault);
  note("server: " + sentence);
  addFault(app_.server.calls, sentence);
}

// The server makes the change, but holds back its answer, perhaps for ever.
void Walk::delayChange() {
  const QString name = anyOf(app_.server.calls.changes);
  if (!app_.server.calls.knows(name)) return;
  note("server: answers late to " + name);
  app_.server[name].hold();
}

void Walk::releaseAnswer() {
  const localserver::Route all = app_.server["*"];
  if (all.held() == 0) return spoilCall();
  note("server: a held answer");
  all.release(below(all.held()));
}

void Walk::hearFromCustomer() {
  using namespace localserver;
  const quint64 merchant = loggedIn();
  QList<const Person*> customers = app_.server.get<People>().all();
  customers.removeIf([](const Person* one) { return one->isMerchant(); });
  if (!app_.server.get<People>().find(merchant)) return;
  const QJsonValue lines[] = {anyOf(TEXTS), "请问还在吗？", QJsonObject{{"picture", "room.jpg"}},
                              QJsonObject{{"voice", "later.amr"}, {"milliseconds", 2000}},
                              QJsonObject{{"befriend", "您好"}}};
  if (merchant == demo::SHOP.uid && below(2) == 0) {
    note("server: a customer books or rates");
    if (below(4) == 0) return void(app_.server.get<Appointments>().book(merchant));
    const int stars = 1 + below(5);
    app_.server.get<ShopComments>().receive(merchant, stars, anyOf(TEXTS));
    app_.settle();
    // Sometimes open the comment by its notification, since random taps seldom hit its row on the desk.
    if (below(2) == 0) std::ignore = app_.openNotification("评价");
    return;
  }
  note("server: a customer writes");
  const quint64 customer = anyOf(customers)->uid;
  if (below(3) == 0) app_.server.get<Leads>().welcome(merchant);
  app_.server.get<ChatServer>().customers.say(customer, merchant, anyOf(lines));
  if (below(4) == 0) app_.server.get<OrdersService>().releaseNext();
  if (below(2) == 0) app_.server.get<MessageStream>().bringNext(merchant);
  if (below(8) == 0) app_.server.get<SiteNotices>().send(merchant);
  // Answers the merchant's friend request to this customer, if there is one.
  app_.server.get<ChatServer>().friends.answer(customer, merchant, quint32(below(3)), 1, {});
  if (below(4) == 0) app_.server.get<PayResults>().report(merchant, anyOf(orders_), 50, below(2) == 0);
}

// Acts as the merchant on another device, so that the phone shows old data. Sometimes spends the balance, since only
// merchants without money get to the pay page.
void Walk::workElsewhere() {
  using namespace localserver;
  const Person* const merchant = app_.server.get<People>().find(loggedIn());
  if (!merchant) return;
  auto& elsewhere = app_.server.get<Elsewhere>();
  if (below(3) == 0) {
    note("elsewhere: the balance is spent");
    eye_.allowOutsideChange(merchant->uid);
    return elsewhere.spend(merchant->uid, below(2) ? 20 : 1e6);
  }
  static constexpr std::pair<const char*, void (Elsewhere::*)(quint64, quint64)> USER_ACTIONS[] = {
      {"refreshed", &Elsewhere::refresh}, {"closed", &Elsewhere::close}, {"copied", &Elsewhere::copy}};
  const QList<Post> posts = app_.server.get<Posts>().shownOf(*merchant);
  if (posts.isEmpty()) return;
  const Post post = posts[below(std::min<qsizetype>(posts.size(), FIRST_ROWS))];
  const auto& [name, action] = USER_ACTIONS[below(std::ssize(USER_ACTIONS))];
  note(QString("elsewhere: %1 is %2").arg(post.text.left(20), name));
  eye_.allowOutsideChange(merchant->uid, post.id);
  (elsewhere.*action)(merchant->uid, post.id);
}

// Breaks the connection, or ends the session as a login on another device does. The connection may break again before
// the app has fetched the messages that came during the first break.
void Walk::breakLine() {
  if (below(4) == 0) {
    note("server: logged in elsewhere");
    return void(app_.server.get<localserver::UserService>().kickOut(0));
  }
  for (int breaks = 1 + below(3); breaks > 0; --breaks) {
    note("server: the line breaks");
    app_.server.get<localserver::IMServer>().breakLines();
    for (int words = below(4); words > 0; --words) hearFromCustomer();
    if (breaks > 1) app_.wait(anyOf(ABSENCES));
  }
}

void Walk::mendServer() {
  app_.server["*"].mend();
  if (jumble_ > 0) app_.server["*"].jumble(jumble_);
}

// Whether the merchant can use and leave the screen

// Checks that the merchant can use and leave the screen, even if earlier requests were never answered. New requests are
// answered correctly from now on.
void Walk::inspect() {
  note("inspection");
  mendServer();
  // Wait until no screen moves. Only then does the Eye notice that a field has lost the keyboard, and look() must
  // report this fault before the walk itself takes the keyboard away.
  app_.rest();
  look();
  app_.stage().setFocus(nullptr);     // while a search field has the keyboard, a dark cover lies over its list
  std::ignore = eye_.takeFindings();  // no fault of the app: the walk itself has taken the keyboard from a field
  app_.rest();
  for (int waited = 0; !cover().isEmpty(); waited += 3) {
    if (waited >= LONGEST_COVER) throw Finding{"a cover that stays: " + cover()};
    if (const auto veiled = veil()) app_.touch(*veiled);        // the cover of an open menu closes at a tap
    if (app_.screen() == "AuctionStageView") app_.tap("刷新");  // loads a bid that could not be read
    app_.wait(3);
  }
  findWayOut();
}

// Returns what keeps the merchant from using the screen: a busy wheel, or something that blocks taps on most texts.
// Empty if nothing does.
QString Walk::cover() const {
  const Sight sight(app_.stage());
  // A busy wheel below a question does not count: the screen waits for the merchant's answer.
  const auto isBelow = [&](const Sight::Thing& wheel) { return hasPopUp() && !wheel.inPopUp; };
  Sight::Things wheels = sight.seen(a<BusyIndicator>());
  std::erase_if(wheels, isBelow);
  if (!wheels.empty()) return "a wheel turns in a " + className(typeid(*wheels.front().element->parent()));
  return veil() ? "most texts cannot be reached" : "";
}

// Looks for a cover that blocks taps on most texts. Returns a point on one of these texts; nullopt if there is no
// cover.
std::optional<QPointF> Walk::veil() const {
  const Sight sight(app_.stage());
  if (screens().anchored() || !sight.seen(a<GuidePicture>()).empty()) return std::nullopt;
  Sight::Things texts = sight.texts(hasPopUp() ? sight.popUp() : nullptr);
  const size_t reached = std::erase_if(texts, [&](const Sight::Thing& one) { return sight.isReached(one); });
  return reached < texts.size() ? std::optional(texts.back().middle()) : std::nullopt;
}

// Leaves all screens and pop-ups by the back key. If it opens a question, one of the answers must lead out.
void Walk::findWayOut() {
  const auto isInside = [] { return screens().numViews() > 1 && !isAtForm(); };
  for (int tries = 0, answered = 0, depth = screens().numViews(); isInside() || hasPopUp(); ++tries) {
    if (screens().numViews() < depth) depth = screens().numViews(), tries = 0;
    if (tries == TRIES_TO_LEAVE) throw Finding{"the back key cannot leave " + app_.screen()};
    const bool hadPopUp = hasPopUp();
    note("back, to get out");
    app_.back();
    if (hadPopUp || !hasPopUp() || screens().numViews() < depth) continue;
    const Sight sight(app_.stage());
    const Sight::Things answers = sight.texts(sight.popUp());
    if (answers.empty()) continue;
    const Sight::Thing answer = answers.rbegin()[answered++ % std::min<qsizetype>(std::ssize(answers), 3)];
    note("answer " + answer.text);
    app_.touch(answer.middle());
    app_.rest();
  }
}

}  // namespace velmora
