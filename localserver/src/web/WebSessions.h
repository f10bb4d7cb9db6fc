#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QHash>

namespace localserver {

// Who is logged in as the web services see it. The IM side hands out a passport cookie and upload tickets by uid; the
// web side checks them. One object serves both.
class WebSessions {
 public:
  // A new passport cookie for the user, as the passport service words it: PPU="..."; Version=1; Path=/
  QByteArray issueCookie(const QByteArray& uid);
  // The ticket that a client shows before it uploads chat pictures.
  QByteArray issueTicket(const QByteArray& uid);
  // Logged out: neither the cookie nor the tickets count any more.
  void end(const QByteArray& uid);

  // Also while his line is broken.
  bool isLoggedIn(const QByteArray& uid) const { return cookies_.contains(uid); }
  // Text is a cookie pair as a client sends it: PPU="..."
  bool hasCookie(const QByteArray& uid, const QByteArray& text) const;
  // Whose cookie it is, or was: a call may arrive after the log-out. 0 for nobody's.
  quint64 ownerOf(const QByteArray& text) const { return owners_.value(text); }
  bool hasTicket(const QByteArray& uid, const QByteArray& ticket) const;
  int ticketsIssued() const { return int(tickets_.size()); }

 private:
  QMultiHash<QByteArray, QByteArray> cookies_;  // by uid: calls on their way may still carry an earlier one
  QMultiHash<QByteArray, QByteArray> tickets_;
  QHash<QByteArray, quint64> owners_;  // by the text of their cookies
};

}  // namespace localserver
