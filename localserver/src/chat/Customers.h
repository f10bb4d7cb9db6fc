#pragma once

#include <QtCore/QJsonArray>
#include <QtCore/QTimer>

#include "localserver/chat/MsgService.h"
#include "localserver/chat/PeerServices.h"
#include "localserver/chat/Voices.h"
#include "localserver/web/WebServices.h"

namespace localserver {

// How fast customers live. Times are in milliseconds.
struct Pace {
  bool opens = true;     // they write first
  bool answers = true;   // and answer
  int firstWord = 5000;  // from when a merchant listens until the first one writes
  int nextWord = 60000;  // until the next one does
  int read = 1200;
  int think = 1200;
  int perCharacter = 180;  // of typing
  int answersPerStay = 6;  // before he goes offline; 0 for no end
  int away = 30000;
  int flood = 0;  // so many messages at once when a merchant begins to listen

  static Pace instant() {
    return {.firstWord = 0, .nextWord = 0, .read = 0, .think = 0, .perCharacter = 0, .answersPerStay = 0, .away = 0};
  }
  // They only take what they get.
  static Pace silent() { return {.opens = false, .answers = false}; }
};

// The people who write to the merchants: what they say is in files/customers.json. They look at a post, ask, read,
// type, send pictures and voices, go away and come back.
class Customers {
 public:
  Customers(UserService& users, FriendService& friends, MsgService& messages, PeerServices& peers, WebServices& web,
            Voices& voices, Mailbox& mailbox);

  Pace pace;

  // A text, or {"text": words, "page": title, "url": address} from the page of a post, {"picture": file},
  // {"voice": file, "milliseconds": length} or {"befriend": note}.
  // The time is in seconds since 1970, of a message that waits since then; 0 is now.
  void say(quint64 customer, quint64 merchant, const QJsonValue& line, qint64 time = 0);
  // All of them come online, since they answer.
  void beThere();
  // While he is away, messages to him wait.
  void leave(quint64 customer);
  void comeBack(quint64 customer);
  // Numbered messages from all customers of the merchant in turn, as fast as the line takes them.
  void flood(quint64 merchant, int count);

 private:
  struct Customer {
    quint64 merchant = 0;  // to whom he writes first; 0 for nobody
    QJsonArray earlier;    // what he wrote before the merchant came
    QJsonArray openings, answers;
    int opened = 0, answered = 0;
    bool away = false;
    std::vector<MsgService::Message> waiting;
  };
  void after(int milliseconds, std::function<void()> run) { QTimer::singleShot(milliseconds, &life_, std::move(run)); }
  void welcome(quint64 merchant);
  void open(quint64 merchant);
  void hear(const MsgService::Message& message);
  void answer(quint64 customer, quint64 merchant);
  void type(quint64 customer, quint64 merchant, const QJsonValue& line, int milliseconds);
  void pour(quint64 merchant, int from, int count);

  UserService& users_;
  FriendService& friends_;
  MsgService& messages_;
  PeerServices& peers_;
  WebServices& web_;
  Voices& voices_;
  Mailbox& mailbox_;
  std::map<quint64, Customer> customers_;
  QJsonArray usualAnswers_;                          // of whoever has none of his own, such as a job seeker
  std::set<quint64> met_, lively_;                   // merchants who came once; those to whom somebody will write
  std::set<std::pair<quint64, quint64>> answering_;  // which customer is about to write to whom
  QObject life_;                                     // of the timers
};

}  // namespace localserver
