#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QHash>

namespace localserver {

// Stores which users are logged in to the web services. The IM server issues their passport cookies and upload tickets
// through this class, and the web server checks them.
class WebSessions {
 public:
  // Returns a new passport cookie for the user, in the passport service's format: PPU="..."; Version=1; Path=/
  QByteArray issueCookie(const QByteArray& uid);
  // Returns a new ticket, which a client must send before it uploads chat pictures.
  QByteArray issueTicket(const QByteArray& uid);
  // Logs a user out: the cookies and tickets are no longer valid.
  void end(const QByteArray& uid);

  // Whether the user has a valid cookie. It stays valid until the logout, also while the IM connection is broken.
  bool isLoggedIn(const QByteArray& uid) const { return cookies_.contains(uid); }
  // Whether this is a valid cookie of the user, in the format that clients send: PPU="..."
  bool hasCookie(const QByteArray& uid, const QByteArray& text) const;
  // Returns the user to whom a cookie belongs, or belonged: a call may arrive after the logout. 0 if it is nobody's.
  quint64 ownerOf(const QByteArray& text) const { return owners_.value(text); }
  bool hasTicket(const QByteArray& uid, const QByteArray& ticket) const;
  int ticketsIssued() const { return int(tickets_.size()); }

 private:
  QMultiHash<QByteArray, QByteArray> cookies_;  // all cookies of each uid: late calls may still carry an earlier one
  QMultiHash<QByteArray, QByteArray> tickets_;
  QHash<QByteArray, quint64> owners_;  // uids by cookie
};

}  // namespace localserver
