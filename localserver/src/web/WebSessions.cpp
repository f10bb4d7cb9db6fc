#include "localserver/web/WebSessions.h"

#include <QtCore/QRandomGenerator>

namespace localserver {
namespace {

QByteArray secret() {
  QByteArray bytes(16, 0);
  QRandomGenerator::system()->fillRange(reinterpret_cast<quint32*>(bytes.data()), bytes.size() / 4);
  return bytes.toHex();
}

}  // namespace

QByteArray WebSessions::issueCookie(const QByteArray& uid) {
  const QByteArray value = "UID=" + uid + "&K=" + secret();
  cookies_.insert(uid, value);
  owners_.insert("PPU=\"" + value + '"', uid.toULongLong());
  return "PPU=\"" + value + "\"; Version=1; Path=/";
}

QByteArray WebSessions::issueTicket(const QByteArray& uid) {
  const QByteArray ticket = secret();
  tickets_.insert(uid, ticket);
  return ticket;
}

void WebSessions::end(const QByteArray& uid) {
  // Calls with the cookies that end now may still arrive, and ownerOf() must still know these cookies. So make it
  // forget only those that ended at an earlier logout.
  if (cookies_.contains(uid))
    owners_.removeIf([&](const auto& one) { return one.value() == uid.toULongLong() && !hasCookie(uid, one.key()); });
  cookies_.remove(uid);
  tickets_.remove(uid);
}

bool WebSessions::hasCookie(const QByteArray& uid, const QByteArray& text) const {
  return text.startsWith("PPU=\"") && text.endsWith('"') && cookies_.contains(uid, text.mid(5, text.size() - 6));
}

bool WebSessions::hasTicket(const QByteArray& uid, const QByteArray& ticket) const {
  return tickets_.contains(uid, ticket);
}

}  // namespace localserver
