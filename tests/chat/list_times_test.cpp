/*
 * Checks that a message which waited on the server until the merchant logged in is listed with the
 * time it was sent, for three merchants in turn.
 */
#include "driver/Story.h"
#include "localserver/chat/ChatServer.h"

namespace velmora {
namespace {

using ListTimes = Story;

TEST_F(ListTimes, AreThoseOfTheMessagesAlsoWhereTheyHaveWaited) {
  const QString times[] = {"07:31", "07:32", "07:33"};
  const struct {
    Merchant merchant;
    const char* road;
  } lists[] = {{demo::BROKER, "消息"}, {demo::SHOP, "消息"}, {demo::RECRUITER, "消息"}};
  // Each round has a minute of its own, so a time left over from the previous merchant cannot
  // pass.
  for (size_t i = 0; i < std::size(lists); ++i) {
    const qint64 time = QDateTime(today(), QTime::fromString(times[i], "HH:mm")).toSecsSinceEpoch();
    server.get<localserver::ChatServer>().customers.say(demo::LIN, lists[i].merchant.uid, "在吗？", quint64(time));
    logIn(lists[i].merchant);
    tap(Target(lists[i].road).nth(0));
    if (shows("收下了")) tap("收下了");
    scrollTo(times[i]);
  }
}

}  // namespace
}  // namespace velmora
