/*
 * Answers two web requests. The first needs a login, looks the post up among all merchants through
 * Posts::shown(), builds a JSON card whose fields depend on the post's category, and records the
 * card in Posts::cards before sending it. The second needs no login and returns a JPEG from the
 * chat folder.
 */
#include <QtCore/QDateTime>
#include <QtCore/QFile>
#include <QtCore/QRegularExpression>

#include "localserver/Files.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Serves what a card in a chat shows of a post, whichever merchant it belongs to, and the picture on the card.
class PostCards {
 public:
  explicit PostCards(World& world) : posts_(world.get<Posts>()), places_(world.get<Places>()) {
    WebServices& web = world.get<WebServices>();
    web.http.on("/misc/getpostinfo", web.loggedIn([this](const HttpRequest& request) {
      // Text that is not a number becomes 0 and is looked up like any other id.
      const auto found = posts_.shown(request.value("postid").toULongLong());
      if (!found) return refused("信息不存在或已删除");
      QList<QJsonObject>& told = posts_.cards[found->second.id];
      const QJsonObject card = cardOf(found->second);
      // A card changes when the post's picture or a job's refresh date does. Older versions stay
      // in the list, so messages that carry them still match.
      if (!told.contains(card)) told += card;
      return json(card);
    }));
    web.http.on("/cards/tiny/", [](const HttpRequest& request) -> HttpResponse {
      // Only the part after the last slash counts: "/cards/tiny/a/b.jpg" reads "b.jpg".
      QFile picture(filesFolder() + "/chat/" + request.path.section('/', -1));
      if (!picture.fileName().endsWith(".jpg") || !picture.open(QIODevice::ReadOnly)) return {.status = 404};
      return {200, picture.readAll(), "image/jpeg"};
    });
  }

 private:
  enum Category : quint32 { WHOLE_RENT = 8, SHARED_RENT = 10, HOUSE = 12, FURNITURE = 25, CAR = 29, JOB = 9224 };

  static QString wordOf(const Post& post, const QString& pattern) {
    return QRegularExpression(pattern).match(post.text).captured();
  }

  // The order matters: factsOf() may set a general picture in "u", which the post's own photo then
  // replaces.
  QJsonObject cardOf(const Post& post) {
    QJsonObject card = factsOf(post);
    card["id"] = QString::number(post.id);
    if (const QString& photo = posts_.standing(post).picture; !photo.isEmpty()) card["u"] = photo;
    card["c"] = post.text;
    card["l"] = posts_.desktopLink(post);
    card["m"] = posts_.link(post);
    return card;
  }

  // Chooses the card's layout by "type": 1 for homes, 2 for jobs, 3 for cars and 4 for the rest.
  QJsonObject factsOf(const Post& post) {
    switch (post.category) {
      case WHOLE_RENT:
      case SHARED_RENT:
      case HOUSE: {
        const Community* const community = places_.communityIn(post.text);
        // Finds sizes such as "89.5平". Without one, the card shows 40 to 99平, derived from the id
        // so that repeated requests give an equal card: id 125 gives 40 + 5 = 45平.
        const QString area = wordOf(post, "[\\d.]+(平|m²)");
        return {{"type", "1"},
                {"u", post.category == HOUSE ? "/cards/big/plan.jpg" : "/cards/big/room.jpg"},
                {"n", community ? community->name : post.text.section(' ', 0, 0)},
                {"t", QString::number(post.category)},
                {"p", Posts::priceOf(post)},
                {"a", area.isEmpty() ? QString("%1平").arg(40 + post.id % 60) : area},
                {"ht", wordOf(post, "\\S居室?|\\d室|[主次]卧")}};
      }
      case JOB:
        // A text without a space has no second word, so the whole text serves as the job's name.
        return {{"type", "2"},
                {"j", post.text.contains(' ') ? post.text.section(' ', 1, 1) : post.text},
                {"d", QDateTime::fromSecsSinceEpoch(posts_.standing(post).refreshed).toString("MM-dd")}};
      case CAR:
        return {{"type", "3"},
                {"u", "/cards/small/car.jpg"},
                {"p", Posts::priceOf(post)},
                {"ic", post.text.section(' ', 1, 1)},
                {"iy", wordOf(post, "\\d{4}年")},
                {"im", wordOf(post, "[\\d.]+万公里")}};
      case FURNITURE:
        return {{"type", "4"}, {"u", "/cards/big/desk.jpg"}};
      default:
        return {{"type", "4"}};
    }
  }

  Posts& posts_;
  const Places& places_;
};

const World::Member<PostCards> postCards;

}  // namespace
}  // namespace localserver
