/*
 * Drives the simulated customers with timers on the Qt event loop. The callbacks set in the
 * constructor bring in the events: a merchant who starts to listen leads to welcome() and open(),
 * a message to hear() and answer(). Both paths end in type(), which shows typing notices, and then
 * in say(), which chooses the format and the service for a line. The class remembers who is away,
 * who prepares an answer and for which merchants openings are running, so that repeated events
 * start no second chain of timers.
 */
#include "localserver/chat/Customers.h"

#include <QtCore/QCryptographicHash>
#include <QtCore/QJsonObject>
#include <QtGui/QImage>

#include "localserver/Files.h"
#include "localserver/calls/Forgery.h"
#include "localserver/chat/ChatBody.h"

namespace localserver {

using namespace velmora::proto::user;

namespace {

constexpr int TYPING_MS = 2500;  // clients show a typing notice for 3 s, so it is repeated before that
constexpr int MOST_UNHEARD = 3;  // customers write no more when so many messages wait for an offline merchant
constexpr int SLICE = 100;       // how many messages of a flood() are sent before the server handles other events
// Lines from before the first login are dated this many seconds back, 1500.
constexpr qint64 EARLIER_S = 25 * 60;

}  // namespace

Customers::Customers(UserService& users, FriendService& friends, MsgService& messages, PeerServices& peers,
                     WebServices& web, Voices& voices, Mailbox& mailbox)
    : users_(users),
      friends_(friends),
      messages_(messages),
      peers_(peers),
      web_(web),
      voices_(voices),
      mailbox_(mailbox) {
  const QJsonObject all = documentIn("customers.json").object();
  // Every customer gets an entry, even one whom the file does not mention. Such a customer has
  // merchant 0, so never writes first, and uses usualAnswers_.
  for (const Person* const person : users.people.all())
    if (!person->isMerchant()) customers_.try_emplace(person->uid);
  usualAnswers_ = all["answers"].toArray();
  const QJsonObject merchants = all["merchants"].toObject();
  for (auto one = merchants.begin(); one != merchants.end(); ++one)
    for (const QJsonValue& talk : one->toObject()["talks"].toArray()) {
      Customer& customer = customers_[quint64(talk["uid"].toInteger())];
      customer.merchant = users.people.findAccount(one.key())->uid;
      customer.earlier = talk["earlier"].toArray();
      customer.openings = talk["openings"].toArray();
      customer.answers = talk["answers"].toArray();
    }

  // Runs inside the merchant's request for stored messages, so what welcome() stores at once can
  // be part of the same reply.
  mailbox.onListening = [this](quint64 merchant) { welcome(merchant); };
  // Let the customer react a moment later, so that the sender first receives the answer to the request.
  messages.onCustomer = [this](const auto& message) { after(0, [=, this] { hear(message); }); };
  friends.onAsked = [this](quint64 customer, quint64 from) {
    if (pace.answers) after(pace.read + pace.think, [=, this] { friends_.answer(customer, from, 2, 1, {}); });
  };
  peers.onRecommended = [this](quint64 customer, quint64 merchant, const QString&) { answer(customer, merchant); };
}

// Writes the profiles directly, unlike leave() and comeBack(), which go through changeProfile().
// Customers who already count as online are left as they are.
void Customers::beThere() {
  for (const Person* const one : users_.people.all())
    if (!one->isMerchant() && !friends_.isOnline(one->uid))
      users_.people.find(one->uid)->profile[USER_FIELD_MOBILE_STATUS] = "1";
}

// The first visit is recorded even if customers do not open talks, so the earlier lines are not
// delivered at a later visit. A flood does not depend on Pace::opens.
void Customers::welcome(quint64 merchant) {
  const bool first = met_.insert(merchant).second;
  if (first && pace.flood > 0) flood(merchant, pace.flood);
  if (!pace.opens) return;
  if (first)
    for (const auto& [uid, customer] : customers_)
      if (customer.merchant == merchant)
        for (const QJsonValue& line : customer.earlier) say(uid, merchant, line, World::clock() / 1000 - EARLIER_S);
  // A merchant can ask for messages from the start again while a timer runs. The set prevents a
  // second chain, which would double the rate of openings.
  if (lively_.insert(merchant).second) after(pace.firstWord, [=, this] { open(merchant); });
}

void Customers::open(quint64 merchant) {
  // The next to write is the customer who has used the fewest of their opening lines.
  std::pair<const quint64, Customer>* next = nullptr;
  // The comparison is strict and the map is sorted by uid, so the lowest uid wins a tie. With 1, 0
  // and 0 lines used, the second customer is next.
  for (auto& one : customers_)
    if (one.second.merchant == merchant && one.second.opened < one.second.openings.size() &&
        (!next || one.second.opened < next->second.opened))
      next = &one;
  // The chain ends here. Erasing the merchant lets the next welcome() start a new one, which goes
  // on with the unused lines.
  if (!next || !pace.opens || (!friends_.isOnline(merchant) && mailbox_.waiting(merchant) >= MOST_UNHEARD)) {
    lively_.erase(merchant);
    return;
  }
  auto& [uid, customer] = *next;
  // Someone who writes must be shown online. This also makes the customer hear the messages that
  // have waited.
  if (customer.away || !friends_.isOnline(uid)) comeBack(uid);
  const QList<Post>& posts = users_.people.find(merchant)->posts;
  QJsonValue line = customer.openings[customer.opened];
  // Measure the text before it is wrapped in an object below, because toString() of an object is
  // empty. Ten characters at 180 ms take 1800 ms; a picture or voice takes 0.
  const int milliseconds = pace.perCharacter * int(line.toString().size());
  if (!posts.isEmpty()) {
    // Each further opening of a customer moves on to the next post and starts over after the last.
    // With 3 posts, the fourth opening is about the first post again.
    const Post& post = posts[customer.opened % posts.size()];
    const QString page = web_.http.address() + "/post/" + QString::number(post.id);
    peers_.visit(uid, merchant, post, page);
    if (line.isString()) line = QJsonObject{{"text", line}, {"page", post.text}, {"url", page}};
  }
  ++customer.opened;
  type(uid, merchant, line, milliseconds);
  after(pace.nextWord, [=, this] { open(merchant); });
}

// While the customer is away, the message is neither marked as delivered nor answered. comeBack()
// passes it here again.
void Customers::hear(const MsgService::Message& message) {
  const quint64 uid = message.to_uid(), merchant = message.from_uid();
  Customer& customer = customers_[uid];
  if (customer.away) return customer.waiting.push_back(message);
  messages_.delivered(message);
  // Pace is checked when the timer fires, so a change made in the meantime still counts.
  after(pace.read, [=, this] {
    if (pace.answers) messages_.read(message);
  });
  answer(uid, merchant);
}

void Customers::answer(quint64 uid, quint64 merchant) {
  // One answer is enough for all messages that arrive while the customer thinks or types.
  if (!pace.answers || !answering_.insert({uid, merchant}).second) return;
  // The pair stays in answering_ until type() has sent a line, so messages that arrive before then
  // start no further answer.
  after(pace.read + pace.think, [=, this] {
    Customer& customer = customers_[uid];
    const QJsonArray& answers = customer.answers.isEmpty() ? usualAnswers_ : customer.answers;
    // The counter keeps rising and the remainder selects the line: with 3 answers, the fourth is
    // the first again. leave() depends on the same counter.
    const QJsonValue line = answers[customer.answered++ % answers.size()];
    type(uid, merchant, line, pace.perCharacter * int(line.toString().size()));
  });
}

// Calls itself in steps of at most TYPING_MS, with a new notice at each. For 6000 ms, notices go
// out at 0, 2500 and 5000 ms, and the line at 6000 ms.
void Customers::type(quint64 uid, quint64 merchant, const QJsonValue& line, int milliseconds) {
  if (line.isString() || line["text"].isString()) messages_.typing(uid, merchant);
  const int now = std::min(milliseconds, TYPING_MS);
  after(now, [=, this] {
    if (milliseconds > now) return type(uid, merchant, line, milliseconds - now);
    say(uid, merchant, line);
    const Customer& customer = customers_[uid];
    // Erasing the pair allows the next answer. With 6 answers per stay, the customer leaves after
    // answers 6, 12 and so on.
    if (answering_.erase({uid, merchant}) && pace.answersPerStay > 0 && customer.answered % pace.answersPerStay == 0)
      leave(uid);
  });
}

// The first key with a non-empty value decides, in the order text, picture, voice; anything else
// becomes a friend request, for which the time is not used.
void Customers::say(quint64 uid, quint64 merchant, const QJsonValue& line, qint64 time) {
  const QString name = users_.people.find(uid)->profile.value(USER_FIELD_NICK_NAME);
  if (line.isString()) {
    messages_.write(uid, merchant, ChatBody::text(name, line.toString()), time);
  } else if (const QString text = line["text"].toString(); !text.isEmpty()) {
    const ChatBody::Page page{line["page"].toString(), line["url"].toString()};
    messages_.write(uid, merchant, ChatBody::text(name, text, page), time);
  } else if (const QString picture = line["picture"].toString(); !picture.isEmpty()) {
    const QByteArray jpeg = contentsOf("chat/" + picture);
    const QSize size = QImage::fromData(jpeg).size();
    const QString md5 = QCryptographicHash::hash(jpeg, QCryptographicHash::Md5).toHex();
    // The picture is stored under the merchant's uid before the message that names its digest, so
    // a client that fetches it at once can find it.
    web_.addChatPicture(QString::number(merchant), jpeg);
    messages_.write(uid, merchant, ChatBody::picture(name, md5, size.width(), size.height()), time);
  } else if (const QString voice = line["voice"].toString(); !voice.isEmpty()) {
    const QString md5 = voices_.add(forgedVoice.isEmpty() ? contentsOf("chat/" + voice) : forgedVoice);
    messages_.write(uid, merchant, ChatBody::voice(name, md5, line["milliseconds"].toInt()), time);
  } else {
    friends_.ask(uid, merchant, line["befriend"].toString().toStdString());
  }
}

void Customers::leave(quint64 uid) {
  Customer& customer = customers_[uid];
  // A second call while the customer is away ends here, and starts no second timer for the return.
  if (std::exchange(customer.away, true)) return;
  users_.changeProfile(uid, {{USER_FIELD_STATUS_NEW, "0"}, {USER_FIELD_MOBILE_STATUS, "0"}});
  if (pace.answers) after(pace.away, [=, this] { comeBack(uid); });
}

// The flag must be cleared before the replay, or hear() would put the messages back into the
// queue. The queue is emptied first, so each is replayed once.
void Customers::comeBack(quint64 uid) {
  Customer& customer = customers_[uid];
  customer.away = false;
  if (!friends_.isOnline(uid)) users_.changeProfile(uid, {{USER_FIELD_MOBILE_STATUS, "1"}});
  for (const auto& message : std::exchange(customer.waiting, {})) hear(message);
}

void Customers::flood(quint64 merchant, int count) {
  pour(merchant, 0, count);
}

// Sends one slice and returns to the event loop before the next. The index runs on across slices,
// so the turns do too: with 3 customers, message 101 (i = 100) comes from the second.
void Customers::pour(quint64 merchant, int from, int count) {
  std::vector<quint64> uids;
  for (const auto& [uid, customer] : customers_)
    if (customer.merchant == merchant) uids.push_back(uid);
  if (uids.empty()) return;
  const int end = std::min(from + SLICE, count);
  for (int i = from; i < end; ++i) say(uids[size_t(i) % uids.size()], merchant, QString("第%1条").arg(i + 1));
  if (end < count) after(0, [=, this] { pour(merchant, end, count); });
}

}  // namespace localserver
