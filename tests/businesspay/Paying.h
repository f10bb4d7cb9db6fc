/*
 * Brings a logged-in broker to the detail of listing A or B and gives the tests direct access to
 * what the local server holds about him. The detail is opened by broadcasting an event, so it
 * works from whichever screen is open. The server helpers change records past the app, which lets
 * a test move money while a form is open.
 */
#pragma once

#include "contacts/ContactEvents.h"
#include "driver/Story.h"
#include "events/BusinessPayEvent.h"
#include "house/ListingEvents.h"
#include "house/listings/HousePostLstData.h"
#include "localserver/pay/Till.h"
#include "model/Friend.h"
#include "model/VipBrokerData.h"
#include "mvc/Framework.h"
#include "test_support/StandInWebEngine.h"
#include "ui/component/Button.h"

namespace velmora {

// Base of the tests in which the broker pins or promotes one of two rentals, A or B.
class Paying : public Story {
 protected:
  static constexpr localserver::Id A = demo::TWO_ROOMS_TO_LET, B = demo::STUDIO_TO_LET;

  void SetUp() override { logIn(demo::BROKER); }

  // Opens the detail of the listing `id`, whichever screen is open now, and taps `entry` there.
  void open(const QString& id, const char* entry) {
    const auto listing = std::make_shared<HousePostLstData>();
    listing->tid = id;
    listing->title = "房源" + id;
    // The coupon request of the promotion form is expected to repeat this 8 as its cateId.
    listing->dispCateId = "8";
    listing->isVip = true;
    const auto rent = std::make_shared<VipBrokerData>();
    rent->vid = VipBrokerData::CLASSIFY_ZF;
    Framework::getInstance().broadcast(IMEvent::SHOW_ESTATE_DETAIL_VIEW, listing, rent);
    arriveAt("EstateDetailView");
    tap(entry);
  }
  void arriveAt(const QString& name, Line line = Line::current()) {
    waitUntil([&] { return screen() == name; }, PATIENCE, line);
  }
  // Runs `meanwhile` while the chat covers the screen, then goes back until the chat is gone.
  void letAChatComeAndGo(const std::function<void()>& meanwhile = [] {}) {
    const QString covered = screen();
    const auto customer = std::make_shared<Friend>();
    customer->uid = demo::LIN;
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
    arriveAt("ChatView");
    meanwhile();
    while (screen() == "ChatView") ASSERT_TRUE(back());
  }

  localserver::Person& broker() { return *server.get<localserver::People>().find(demo::BROKER.uid); }
  localserver::Till& till() { return server.get<localserver::Till>(); }
  void setBalance(double yuan) {
    server.get<localserver::Posts>().balance(broker(), proto::vip::ACCOUNT_CASH) = yuan;
    // With no gift money left, `yuan` is the whole balance.
    server.get<localserver::Posts>().balance(broker(), proto::vip::ACCOUNT_GIFT) = 0;
    eye.allowOutsideChange(demo::BROKER.uid);
  }
};

}  // namespace velmora
