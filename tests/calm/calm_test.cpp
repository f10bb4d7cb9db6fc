// Tests that news, hints and new data do not disturb the merchant: nothing moves under the finger, the typed text
// stays, and an open panel stays open. On the screens in driver/Roads.h, many kinds of news arrive at once.
#include "chat/friends/FriendEvents.h"
#include "chat/system/SystemMessageEvents.h"
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "events/NewDay.h"
#include "imsocket/friend/FriendItems.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/chat/SiteNotices.h"
#include "localserver/leads/Leads.h"
#include "localserver/shop/Appointments.h"
#include "localserver/shop/ShopComments.h"
#include "localserver/zp/MessageStream.h"
#include "model/UserInfo.h"
#include "runtime/ListBase.h"
#include "runtime/TextField.h"
#include "services/changes/Changes.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/component/Button.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {
namespace {

constexpr Change<QString> LATE{"late", "刷新"};

class Busy : public Traveller {
 public:
  explicit Busy(const Journey& journey) : Traveller(journey), uid_(journey.merchant.uid) {
    Changes::instance().define(LATE, [this](auto&, const Reply<Nothing>& reply) { late_ = reply; }).repeatable();
    const auto onTouch = [this](EventObject& event) {
      touched_ = static_cast<Element*>(event.target());
      // Keeps the app from handling the tap, which could open any screen.
      if (isTrying_ && event.type() == QLatin1String(TouchEvent::CLICK)) event.stopImmediatePropagation();
    };
    for (const char* type : {TouchEvent::DOWN, TouchEvent::CLICK})
      stage().addEventListener(type, Listener(onTouch), true, INT_MAX);
  }

  void examine(const QString& road) {
    const QStringList taps = road.split(" > ");
    walk(taps);
    tapOn(taps.last());
    clear();
    if (const auto list = Sight(stage()).scrollArea())
      if (const auto rows = std::dynamic_pointer_cast<ListBase>(list->element->shared_from_this());
          rows && rows->rowAt(rows->firstIndex())) {
        comeBackTo(*rows);
        if (const auto row = rows->rowAt(rows->firstIndex())) pressRow(*rows, *row);
      }
    if (const auto buttons = Sight(stage()).reached(a<Button>()); !buttons.empty()) press(*buttons.back().element);
    openAPanel();
    type();
  }

 private:
  static QStringList wordsOn(Element& element) {
    QStringList words;
    if (!element.stage()) return words;
    for (const Sight::Thing& thing : Sight(*element.stage()).texts(&element)) words += thing.text;
    return words;
  }

  void press(Element& element, const std::function<void()>& tap = [] {}) {
    const auto held = element.shared_from_this();  // news may remove it from the screen
    wait(1);                                       // taps on something that has just appeared are ignored
    const QPointF corner = element.toStage({0, 0});
    const QPointF at = element.toStage({element.width() / 2, element.height() / 2});
    const QStringList words = wordsOn(element);
    SCOPED_TRACE("under his finger: " + words.join(' ').toStdString());
    isTrying_ = true;
    touched_ = nullptr;  // the element touched before may be destroyed
    stage().touchDown(at);
    const Element* const pressed = std::exchange(touched_, nullptr);
    if (!element.contains(pressed)) {  // something else covers the element
      stage().touchUp({-1, -1});
      isTrying_ = false;
      return;
    }
    disturb();
    EXPECT_EQ(element.toStage({0, 0}), corner);
    EXPECT_EQ(wordsOn(element), words);
    stage().touchUp(at);
    isTrying_ = false;
    EXPECT_EQ(touched_, pressed) << describe().toStdString();
    tap();
    clear();
  }

  // Opens and closes another screen above the list. Some lists then load their rows again. Meanwhile, a row whose texts
  // stay the same must always accept taps.
  void comeBackTo(ListBase& list) {
    const auto words = [&] { return wordsOn(*list.rowAt(list.firstIndex())); };
    const auto isReached = [&] {
      Element& row = *list.rowAt(list.firstIndex());
      return row.contains(list.hit({row.width() / 2, row.y() + row.height() / 2}));
    };
    wait(0.5);
    const QStringList before = words();
    if (!isReached()) return;
    Framework::getInstance().broadcast(IMEvent::SHOW_ADD_FRIEND_VIEW);
    rest();
    screens().popView();
    for (int i = 0; i < 20; ++i) {
      wait(0.05);
      if (list.numRows() == 0 || words() != before) continue;
      ASSERT_TRUE(isReached()) << "a tap on " << before.join(' ').toStdString() << " is lost";
    }
    clear();
  }

  // Presses a row while news arrives. Afterwards, the list must still report a tap on that row.
  void pressRow(ListBase& list, Element& row) {
    bool isKnown = false;
    const Listener onRow([&](EventObject& event) {
      isKnown = true;
      event.stopImmediatePropagation();
    });
    list.addEventListener(ListBase::ITEM_CLICK, onRow, false, INT_MAX);
    press(row, [&] {
      row.dispatchEvent(TouchEvent(TouchEvent::CLICK, {}));
      EXPECT_TRUE(isKnown) << "a tap on the row does nothing";
    });
    list.removeEventListener(ListBase::ITEM_CLICK, onRow);
  }

  void openAPanel() {
    const auto panel = std::make_shared<OptionalButtonsComponent>();
    bool isChosen = false;
    panel->offer({{1, "优先推送3天"}}, [&](int) { isChosen = true; });
    panel->show();
    rest();
    disturb();
    if (isReached("优先推送3天")) Driver::tap("优先推送3天");
    EXPECT_TRUE(isChosen) << "the panel is gone";
    clear();
  }

  // Types into the first editable field, and lets news arrive meanwhile. The text and the keyboard must stay.
  void type() {
    for (const Sight::Thing& field : Sight(stage()).reached(a<TextField>())) {
      const auto held = field.element->shared_from_this();
      auto& input = static_cast<TextField&>(*field.element);
      if (!input.rules().editable) continue;
      touch(field.middle());
      if (stage().focus() != &input) return clear();
      input.selectAll();
      for (const char* text : {"好", "13"}) input.insertText(text);
      const QString begun = input.text();
      disturb();
      EXPECT_EQ(stage().focus(), &input) << "the keyboard is gone";
      EXPECT_EQ(input.text(), begun);
      return clear();
    }
  }

  void disturb() {
    Changes::instance().make(LATE, "一辆车");
    settle();
    server.get<localserver::ChatServer>().customers.say(demo::ZHANG_QING, uid_, "在吗？");
    server.get<localserver::ChatServer>().friends.ask(demo::GAO_XIANG, uid_, "您好");
    settle();
    const auto request = Framework::getInstance().bean<UserInfo>("userInfo")->systemMsgListData->value(0);
    ASSERT_TRUE(request);
    Framework::getInstance().bean<BeanBase>("systemMessageModel");  // creates the model that defines ANSWER_REQUEST
    Changes::instance().make(SystemMessageEvent::ANSWER_REQUEST,
                             FriendRequestAnswer{request, FriendAddAckVal::VAL_AGREEADD});
    server.get<localserver::SiteNotices>().send(uid_);
    server.get<localserver::Leads>().welcome(uid_);
    server.get<localserver::MessageStream>().apply(uid_);
    if (uid_ == demo::SHOP.uid) {
      server.get<localserver::ShopComments>().receive(uid_, 5, "很专业");
      server.get<localserver::Appointments>().book(uid_);
    }
    Framework::getInstance().broadcast(NEW_DAY);
    showPassingHint("“二手沙发”刷新成功", true);
    AlertView::say("新消息暂时无法保存");
    showWarning("网络不给力");
    if (late_) std::exchange(late_, nullptr)(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
    wait(0.5);
    EXPECT_TRUE(shows("余额不足")) << describe().toStdString();
  }

  const quint64 uid_;
  Reply<Nothing> late_;
  bool isTrying_ = false;
  const Element* touched_ = nullptr;
};

class Calm : public testing::TestWithParam<Journey> {};

TEST_P(Calm, WhatComesByItselfDisturbsNobody) {
  Busy merchant(GetParam());
  for (const QString& road : GetParam().roads) {
    SCOPED_TRACE(road.toStdString());
    merchant.examine(road);
  }
}

INSTANTIATE_TEST_SUITE_P(Each, Calm, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
