#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct ContactsRow {
  QString uid;
  int tid = 0;
  QString account;
  QString nickname;
  int validated = 0;
  QString monicker;
  quint32 timestamp_friend = 0;
  qint64 time_contacts = 0;  // of the last write, milliseconds since the epoch
  QString messageTime;       // of the latest message, milliseconds since the epoch in decimal
  QString preview;           // of the same
  QString businessData;      // as in Friend
  int unread = 0;            // how many of his messages
  SQL_ROW_AS("contacts",
             "uid, tid, account, nickname, validated, monicker, timestamp_friend, time_contacts, reserve1, reserve2, "
             "reserve3, reserve4",
             uid, tid, account, nickname, validated, monicker, timestamp_friend, time_contacts, messageTime, preview,
             businessData, unread)
};

// The recent contacts, each with what the list of recent messages shows. Whoever is unread stays among them.
class ContactsProxy : public TableProxy<ContactsProxy> {
 public:
  static constexpr char UNREAD[] = "reserve4 > 0";

  // Replaces the contact's row; it is now the most recent one.
  bool insert_contacts(const ContactsRow& row);
  // The row keeps its place, and one that is gone stays so.
  bool updatePreview(const QString& uid, const QString& preview);
  // The same for his names, which may come later than the row.
  bool rename(const QString& uid, const QString& account, const QString& nickname);
  // The same for his messages that were unread.
  bool markRead(const QString& uid);
  bool delete_contacts(const QStringList& uids);
  // So many, and beyond them those who are unread. The most recent ones first.
  std::vector<ContactsRow> check_contacts(int count);
};

}  // namespace velmora
