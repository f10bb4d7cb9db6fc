#include <QtCore/QXmlStreamReader>

#include "localserver/calls/Terms.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/chat/OrdersService.h"
#include "localserver/posts/Posts.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

// A message may wait for a connection before it is sent, so its time may be up to A_DAY old.
constexpr qint64 A_SECOND = 1000, A_DAY = 24 * 3600 * A_SECOND;
constexpr qint64 LONGEST_VOICE = 31'000;
constexpr int WIDEST_WINDOW = 4096, LAST_FACE = 32;
// The types of cards. A card shows a post in a chat: that of a house, of a job, of a car, or any other.
const QStringList CARDS{"1", "2", "3", "4"};
constexpr char CAR_CARD[] = "3";

bool isPast(const Asked& asked, qint64 time) {
  return time <= asked.world.clock() + A_SECOND && time > asked.world.clock() - A_DAY;
}

// Accepts a time within the last day. `unit` is its unit, in milliseconds.
Judge pastTime(qint64 unit) {
  return [=](const Asked& asked, const QString& value) {
    return isPast(asked, value.toLongLong() * unit) ? "" : "no time of the last day";
  };
}

Judge someoneElse() {
  return [somebody = somebody()](const Asked& asked, const QString& value) {
    return value.toULongLong() == asked.call.uid ? "himself" : somebody(asked, value);
  };
}

// Returns what is wrong with the size that a message gives for a picture; empty if nothing is. It must be the size of
// the uploaded picture. Before the upload, any size that fits into a chat window is accepted.
QString wrongPicture(const Asked& asked, const QString& digest, const QSize& size) {
  const auto fits = [](int edge) { return edge >= 1 && edge <= WIDEST_WINDOW; };
  if (!fits(size.width()) || !fits(size.height())) return "no size of a picture";
  const QString receiver = asked.call.value(asked.call.name == "orders.rush" ? "uid" : "to_uid");
  const QByteArray picture = asked.world.get<WebServices>().chatPicture(receiver, digest);
  return picture.isEmpty() || QImage::fromData(picture).size() == size ? "" : "not the size of that picture";
}

// Returns what is wrong with the card of a post; empty if nothing is. The card must repeat what the server has sent
// about the post. Only two values differ: the picture is the thumbnail, and in the card of a car, the attribute "i"
// joins three of the server's values.
QString wrongCard(const Asked& asked, const QString& type, const QXmlStreamAttributes& attributes) {
  Call card;
  for (const auto& one : attributes) card.values.insert(one.name().toString(), one.value().toString());
  if (asked.world.calls.untruths.mayExplain(card)) return "";
  QString wrong = "the site has told nothing of that post";
  for (QJsonObject told : asked.world.get<Posts>().cards[card.value("id").toULongLong()]) {
    wrong = told.take("type") == type ? "" : "a card of another kind";
    const QString picture = told.take("u").toString().replace("/big/", "/tiny/").replace("/small/", "/tiny/");
    if (!card.value("u").endsWith(picture) || picture.isEmpty() != card.value("u").isEmpty()) wrong = "another picture";
    if (type == CAR_CARD)
      told["i"] =
          QStringList{told.take("ic").toString(), told.take("iy").toString(), told.take("im").toString()}.join('/');
    for (const QString& name : told.keys())
      if (card.value(name) != told[name].toString())
        wrong = QString("%1 is %2, and not %3").arg(name, card.value(name), told[name].toString());
    if (wrong.isEmpty()) return wrong;
  }
  return wrong;
}

// Returns what is wrong with an XML element of a message; empty if nothing is. `card` is the type of the card that
// contains the element; empty if none does.
QString wrongElement(const Asked& asked, const QXmlStreamReader& xml, const QString& card) {
  const auto value = [attributes = xml.attributes()](const char* name) { return attributes.value(QString(name)); };
  const auto isDigest = [&] { return like("[0-9a-f]{32}")(asked, value("s").toString()).isEmpty(); };
  const QStringView kind = xml.name();
  if (kind == u"text") return value("c").isNull() ? "a text without words" : "";
  if (kind == u"face") {
    const QStringView number = value("n").mid(4);
    return value("n").startsWith(u"face") && !number.isEmpty() && number.toInt() <= LAST_FACE ? "" : "no such face";
  }
  if (kind == u"capimg") {
    if (!isDigest()) return "no such picture";
    return wrongPicture(asked, value("s").toString(), {value("w").toInt(), value("h").toInt()});
  }
  if (kind == u"voice") {
    if (!value("status").isNull()) return "the voice's status belongs to the phone";
    const int length = value("t").toInt();
    return isDigest() && length >= A_SECOND && length <= LONGEST_VOICE ? "" : "no such voice";
  }
  if (kind == u"bell") return CARDS.contains(value("type")) ? "" : "a card that stays on the phone";
  if (kind != u"content") return "an unknown part: " + kind.toString();
  if (value("c").isNull() || value("r") != u"0") return "a card without a title, or already read";
  const QString post = value("id").toString();
  if (asked.world.calls.untruths.has(post)) return "";
  // A card must show a post of the merchant. The exception is k="4": then the merchant asks about a post of the
  // receiver.
  const QString stranger = value("k") == u"4" ? "" : hisPost()(asked, post);
  return stranger.isEmpty() ? wrongCard(asked, card, xml.attributes()) : stranger;
}

// Whether this is the merchant's name in chats. A client that was not told the nickname uses the name of the account.
bool isHisName(const Asked& asked, const QString& name) {
  const Untruths& untruths = asked.world.calls.untruths;
  const QString nickName = asked.merchant->profile.value(velmora::proto::user::USER_FIELD_NICK_NAME);
  const bool isUntold = nickName.isEmpty() || untruths.mayExplain(asked.call);
  return name == nickName || (isUntold && name == asked.merchant->account) || untruths.has(name);
}

// Accepts a message as every client writes it: with the sender's name, the font, the contents (texts, pictures, a card
// or the like) and a line break at the end.
QString chatBody(const Asked& asked, const QString& body) {
  if (!asked.merchant) return "nobody is logged in";
  QXmlStreamReader xml(body);
  if (!xml.readNextStartElement() || xml.name() != u"msg") return "no message";
  if (!isHisName(asked, xml.attributes().value("n").toString())) return "under another name";
  if (!xml.readNextStartElement() || xml.name() != u"font" || xml.attributes().size() != 6) return "without its font";
  QString card;
  bool isClosed = false, isSaying = false;
  while (!xml.atEnd()) {
    if (xml.readNext() != QXmlStreamReader::StartElement) continue;
    if (xml.name() == u"bell") card = xml.attributes().value("type").toString();
    if (const QString wrong = wrongElement(asked, xml, card); !wrong.isEmpty()) return wrong;
    const bool isEnd = xml.name() == u"text" && xml.attributes().value("c") == u"\n";
    isClosed = isClosed || isEnd;
    isSaying = isSaying || !isEnd;
  }
  if (xml.hasError()) return xml.errorString();
  return isClosed && isSaying ? "" : "says nothing, or has no end";
}

// Returns an error text if the message was written after it was sent; else empty. The id is the time of writing in
// milliseconds, `time` the time of sending in whole seconds. The id may lie in the next second, because messages that
// are written together get successive ids.
QString agreeOnTime(const Asked& asked) {
  const qint64 id = asked.call.value("msgid").toLongLong(), time = asked.call.value("time").toLongLong();
  return id < (time + 2) * A_SECOND ? "" : "written after it was sent";
}

QString hasItsVoice(const Asked& asked) {
  static const QRegularExpression voice("<voice s=\"(\\w+)\"");
  const auto found = voice.match(asked.call.value("msg_data"));
  const bool isThere = !asked.world.get<ChatServer>().voices.find(found.captured(1)).isEmpty();
  return found.hasMatch() && !isThere ? "the voice was not sent before" : "";
}

// Accepts the notice of a picture that a merchant sends from the phone to the merchant's own desktop.
QString pictureOfHis(const Asked& asked, const QString& data) {
  static const QRegularExpression form("<data><md5>([0-9a-f]{32})<md5><data>");
  const auto found = form.match(data);
  const QByteArray picture =
      asked.world.get<WebServices>().chatPicture(QString::number(asked.call.uid), found.captured(1));
  return found.captured() == data && !picture.isEmpty() ? "" : "names no picture that he has sent";
}

Judge order() {
  return [](const Asked& asked, const QString& value) {
    return asked.world.get<OrdersService>().customerOf(value.toStdString()) ? "" : "no such order";
  };
}

struct ChatTerms {
  explicit ChatTerms(World& world) {
    for (const bool isFriend : {true, false})
      Terms(world, isFriend ? "msg.send" : "msg.send_tmp")
          .has("from_uid", himself())
          .has("to_uid", someoneElse())
          .has("time", pastTime(A_SECOND))
          .has("msgid", pastTime(1))
          .has("msg_data", chatBody)
          .has("msg_type", is("1"))
          .has("from_source_type", is("7"))
          .holds(agreeOnTime)
          .holds(hasItsVoice)
          .holds([isFriend](const Asked& asked) {
            const quint64 partner = asked.call.value("to_uid").toULongLong();
            // "msg.send_tmp" is for strangers, but is also accepted for a friend: the client may not know yet that the
            // receiver is a friend.
            const bool mayWriteSo =
                !isFriend || asked.world.get<ChatServer>().friends.areFriends(asked.call.uid, partner);
            return mayWriteSo ? "" : "not the way to write to him";
          });
    // Class Manners checks whether the client was sent the message that it acknowledges.
    for (const char* name : {"msg.ack", "msg.ack_tmp"})
      Terms(world, name)
          .has("from_uid", himself())
          .has("to_uid", someoneElse())
          .has("ack_msgid", integer(1, INT64_MAX))
          .has("to_source_type", [](const Asked& asked, const QString& value) {
            const Person* const sender = asked.world.get<People>().find(asked.call.value("to_uid").toULongLong());
            return value == (sender && sender->isMerchant() ? "7" : "8") ? "" : "not what he wrote with";
          });
    Terms(world, "msg.cm")
        .has("from_uid", himself())
        .has("to_uid", himself())
        .has("time", pastTime(1))
        .has("type", is("3"))
        .has("data", pictureOfHis);
    Terms(world, "msg.get_offline_msg")
        .has("start_id", integer(0, INT64_MAX))
        .has("start_time", integer(0, INT64_MAX))
        .has("msg_type", is("0"))
        .has("count", integer(1, 5))
        .holds([](const Asked& asked) {
          const Mailbox::Page from{asked.call.value("start_time").toULongLong(),
                                   asked.call.value("start_id").toULongLong()};
          const Mailbox& mailbox = asked.world.get<ChatServer>().mailbox;
          return from == Mailbox::Page() || mailbox.hasGiven(asked.call.uid, from) ? "" : "no page begins there";
        });

    Terms(world, "orders.get").has("oid", order());
    Terms(world, "orders.rush")
        .changes()
        .has("oid", order())
        .has("uid", somebody())
        .has("msg_data", chatBody)
        .has("msgid", pastTime(1))
        .holds([](const Asked& asked) {
          const std::string id = asked.call.value("oid").toStdString();
          const quint64 customer = asked.world.get<OrdersService>().customerOf(id);
          return asked.call.value("uid").toULongLong() == customer ? "" : "that is another customer's order";
        });

    nobodyAsks(world, {"msg.get_offline_msg_count", "media.", "file.", "group."});
  }
};

const World::Member<ChatTerms> chatTerms;

}  // namespace
}  // namespace localserver
