#pragma once

#include "driver/Story.h"
#include "localserver/car/CarStock.h"
#include "ui/component/View.h"

namespace velmora {

// Base of the tests on the dealer's 74 cars. 12 are refreshed, 3 promoted and 2 pushed, and 8 more can be pushed. The
// list begins with FIRST, SECOND and THIRD.
class CarStory : public Story {
 protected:
  static constexpr localserver::Id FIRST = demo::HATCHBACK, SECOND = demo::MINIVAN, THIRD = demo::SHOWROOM[0];
  static constexpr localserver::Id PUSHED = demo::SHOWROOM[2], PROMOTED = demo::SHOWROOM[3];
  static constexpr char LIST[] = "ershouche.get_post_list", OPERATOR[] = "ershouche.post_operator";

  localserver::Person& person(const Merchant& merchant = demo::DEALER) {
    return *server.get<localserver::People>().find(merchant.uid);
  }
  const localserver::Post* post(const QString& id) { return localserver::Posts::find(person(), id.toULongLong()); }
  localserver::Standing& standing(const localserver::Post& post) {
    return server.get<localserver::Posts>().standing(post);
  }
  QString title(const QString& id) { return server.get<localserver::CarStock>().carOf(*post(id)).title; }
  void setMembership(int type) { person().membership.mutable_vip_infos(0)->set_qrn_type(type); }
  void usePushes(int count) {
    for (const auto& post : person().posts.mid(60, count)) standing(post).refreshes[proto::vip::QRN_PUSH] = 0;
  }
  void enter() {
    logIn(demo::DEALER);
    tap("车源管理");
    see(title(FIRST));
  }
  // Waits until the next hint has come and gone, and returns its text.
  QString told() {
    waitUntil([this] { return !hint().isEmpty(); }, View::TIMEOUT_MS / 1000.0);
    const QString words = hint();
    readHints();
    return words;
  }
  // Returns the bytes of a server's answer to the call OPERATOR. The answer contains the text `page`.
  static QByteArray saying(const QByteArray& page) { return '\x0a' + (char(page.size()) + page); }
};

}  // namespace velmora
