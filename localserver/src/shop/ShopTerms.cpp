/*
 * Sets up the checks for requests to the shop pages: the method, the login, the permitted fields,
 * and rules that link several fields. A Judge looks at one value, while a function passed to
 * holds() sees the whole request. Those defined here return an empty text if nothing is wrong,
 * otherwise a few words on what is. Orders and comments are looked up under the uid of the caller,
 * so an id that is not among the caller's own counts as wrong.
 */
#include <QtCore/QCryptographicHash>

#include "localserver/calls/Terms.h"
#include "localserver/shop/Appointments.h"
#include "localserver/shop/ShopComments.h"

namespace localserver {
namespace {

constexpr int LONGEST_ANSWER = 1000;
constexpr char FOLLOW_UP[] = "2";

Judge hisAppointment() {
  return [](const Asked& asked, const QString& value) {
    const auto& orders = asked.world.get<Appointments>().of(asked.call.uid);
    return std::ranges::count(orders, value, &Appointments::Order::id) > 0 ? QString() : QString("no order of his");
  };
}

// The signed text has no separators: uid 12 and order 34 give "1234" followed by the key. The
// comparison needs the digest in lower-case hex, as toHex() writes it.
QString wrongSignature(const Asked& asked) {
  const QString text = QString::number(asked.call.uid) + asked.call.value("orderid") + Appointments::USUAL_KEY;
  const QByteArray signature = QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Md5).toHex();
  return asked.call.value("sn") == signature ? QString() : QString("another signature");
}

const ShopComments::Comment* commentOf(const Asked& asked, const QString& id) {
  const auto& comments = asked.world.get<ShopComments>().of(asked.call.uid);
  const auto found = std::ranges::find(comments, id, &ShopComments::Comment::id);
  return found == comments.end() ? nullptr : &*found;
}

Judge commentOnHim() {
  return [](const Asked& asked, const QString& value) {
    return commentOf(asked, value) ? QString() : QString("no comment on his shop");
  };
}

// Returns what is wrong with an answer to a comment; empty if nothing is. If the customer has written a follow-up, the
// merchant must answer the follow-up, and not the comment.
QString wrongAnswer(const Asked& asked) {
  const auto* const comment = commentOf(asked, asked.call.value("commentid"));
  // An unknown comment is already reported by the rule for commentid, so it is not reported twice.
  if (!comment) return {};
  const bool hasFollowed = comment->followUp.time;
  // Type and follow-up must agree: "2" with a follow-up passes, and so does "1" without one; the
  // two mixed cases are wrong.
  if ((asked.call.value("type") == FOLLOW_UP) == hasFollowed) return {};
  return hasFollowed ? "no answer to the follow-up" : "nothing followed";
}

// The allowed fields and values of the calls for a shop that sells life services, such as cleaning.
struct ShopTerms {
  explicit ShopTerms(World& world) {
    const auto page = [&](const char* operation) {
      return Terms(world, QString("/yellowpage/") + operation).by("GET").loggedIn();
    };
    page("getsellerpage").inPages("num").has("size", is("20"));
    for (const char* decision : {"transimit/sellercomfirm", "transimit/sellerrefuse"})
      page(decision)
          .changes()
          .has("orderid", hisAppointment())
          .has("selleruid", himself())
          .has("sn", like("[0-9a-f]{32}"))
          .holds(wrongSignature);

    page("getshopcomment").inPages("num").has("size", oneOf({1, 10})).has("condition", oneOf({"", "5", "4", "3"}));
    page("getshopplus");
    page("loadcomment").has("id", commentOnHim());
    page("transimit/sellerreply")
        .changes()
        .has("commentid", commentOnHim())
        .has("explain", text(LONGEST_ANSWER, 0))
        .has("type", like("1|2"))
        .holds(wrongAnswer);

    nobodyAsks(world, {"life.apply", "life.get_info", "life.set_info", "life.statis", "life.check"});
  }
};

const World::Member<ShopTerms> shopTerms;

}  // namespace
}  // namespace localserver
