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
  qint64 time_contacts = 0;  // time of the last insert_contacts(), in milliseconds since the epoch
  QString messageTime;       // when the latest message was sent or received, written as in Friend::reserve1
  QString preview;           // a short text for the latest message
  QString businessData;      // for a job seeker: the job they asked about, written as in Friend::businessData
  int unread = 0;
  SQL_ROW_AS("contacts",
             "uid, tid, account, nickname, validated, monicker, timestamp_friend, time_contacts, reserve1, reserve2, "
             "reserve3, reserve4",
             uid, tid, account, nickname, validated, monicker, timestamp_friend, time_contacts, messageTime, preview,
             businessData, unread)
};

// The recent contacts, each with a preview of the latest message and the number of unread ones. When the database is
// opened, all but the most recent contacts are deleted, unless they have unread messages.
class ContactsProxy : public TableProxy<ContactsProxy> {
 public:
  static constexpr char UNREAD[] = "reserve4 > 0";

  // Adds or replaces the contact's row. The contact is now the most recent one.
  bool insert_contacts(const ContactsRow& row);
  // Changes the preview in the contact's row; does nothing if there is no row. The contact keeps its place among the
  // recent contacts.
  bool updatePreview(const QString& uid, const QString& preview);
  // Changes the contact's names, which may arrive after the contact was stored. The contact keeps its place among the
  // recent contacts.
  bool rename(const QString& uid, const QString& account, const QString& nickname);
  // Marks the contact's messages as read. The contact keeps its place among the recent contacts.
  bool markRead(const QString& uid);
  bool delete_contacts(const QStringList& uids);
  // Returns the `count` most recent contacts, and all others who have unread messages. The most recent ones come first.
  std::vector<ContactsRow> check_contacts(int count);
};

}  // namespace velmora
