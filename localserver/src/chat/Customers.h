#pragma once

#include <QtCore/QJsonArray>
#include <QtCore/QTimer>

#include "localserver/chat/MsgService.h"
#include "localserver/chat/PeerServices.h"
#include "localserver/chat/Voices.h"
#include "localserver/web/WebServices.h"

namespace localserver {

// How fast the simulated customers act. Times are in milliseconds.
struct Pace {
  bool opens = true;     // customers write first
  bool answers = true;   // customers answer messages and friend requests
  int firstWord = 5000;  // from when a merchant is online until the first customer writes
  int nextWord = 60000;  // until the next customer writes
  int read = 1200;
  int think = 1200;
  int perCharacter = 180;  // for typing
  int answersPerStay = 6;  // before the customer goes offline; 0 for never
  int away = 30000;
  int flood = 0;  // how many messages a merchant gets at once when online for the first time

  static Pace instant() {
    return {.firstWord = 0, .nextWord = 0, .read = 0, .think = 0, .perCharacter = 0, .answersPerStay = 0, .away = 0};
  }
  // Customers only receive messages, and write nothing by themselves.
  static Pace silent() { return {.opens = false, .answers = false}; }
};

// Simulates the customers. They write to merchants, send pictures and voice messages, read the answers, go offline and
// come back. Their words are in files/customers.json.
class Customers {
 public:
  Customers(UserService& users, FriendService& friends, MsgService& messages, PeerServices& peers, WebServices& web,
            Voices& voices, Mailbox& mailbox);

  Pace pace;

  // Sends a message from a customer. `line` is a text, or one of these objects:
  // - {"text": words, "page": title, "url": address}, written on the page of a post
  // - {"picture": file} or {"voice": file, "milliseconds": length}
  // - {"befriend": note}, which asks to be a friend
  // `time` is when the message was written, in seconds since 1970; 0 for now. See MsgService::write().
  void say(quint64 customer, quint64 merchant, const QJsonValue& line, qint64 time = 0);
  // Shows all customers as online. Call it if they answer messages: otherwise merchants get answers from people who are
  // shown as offline.
  void beThere();
  // Sets a customer offline. Messages to the customer wait until comeBack(). If customers answer (Pace::answers), they
  // come back by themselves.
  void leave(quint64 customer);
  void comeBack(quint64 customer);
  // Sends numbered messages from all customers of the merchant in turn, as fast as possible.
  void flood(quint64 merchant, int count);

 private:
  struct Customer {
    quint64 merchant = 0;  // the merchant to whom the customer writes unasked; 0 if the customer only answers
    QJsonArray earlier;    // written before the merchant's first login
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
  QJsonArray usualAnswers_;  // for customers without answers of their own, such as job seekers
  // met_: merchants who have been online before. lively_: merchants for whom a timer runs, after which another customer
  // may write to them unasked.
  std::set<quint64> met_, lively_;
  std::set<std::pair<quint64, quint64>> answering_;  // a customer who prepares an answer, and the merchant it is for
  QObject life_;                                     // its end stops the timers
};

}  // namespace localserver
