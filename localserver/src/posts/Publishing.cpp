#include <QtCore/QDateTime>
#include <QtCore/QRegularExpression>

#include "localserver/Ids.h"
#include "localserver/people/UserService.h"
#include "localserver/posts/PostDocument.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Publishes a merchant's posts, as the site's publish service does. Accepts every password, because the merchant is
// already logged in on the IM connection. Also returns the contact from the merchant's last post.
class Publishing {
 public:
  explicit Publishing(World& world) : posts_(world.get<Posts>()), people_(world.get<People>()) {
    world.get<UserService>().onRelayedWithoutCookie(
        "/service/fabu/velmora", [this](Person& merchant, const HttpRequest& request) {
          return "<?xml version=\"1.0\" encoding=\"utf-8\"?><result>" + publish(merchant, request) + "</result>";
        });
    WebServices& web = world.get<WebServices>();
    web.http.on("/house/getcontactandphone",
                web.loggedIn([this](const HttpRequest& request) { return json(contactOf(request.value("uid"))); }));
  }

 private:
  using Values = PostDocument::Values;

  static QString refusal(const QString& words) {
    return "<state>0</state><errcode>1</errcode><errmsg>" + words + "</errmsg>";
  }

  // Returns the title, with the price as the last word if there is one.
  static QString textOf(const Values& info, const Values& parameters) {
    const QString title = info["Title"].simplified(), price = parameters["minprice"];
    const bool isRent = info["DispCateID"] == "8" || info["DispCateID"] == "10" || parameters.contains("danwei");
    return price.toDouble() > 0 ? title + ' ' + price + (isRent ? "元/月" : "万") : title;
  }

  QString publish(Person& merchant, const HttpRequest& request) {
    // Read the document from the raw body, where it is the last field. In the parsed form, the escapes in its texts are
    // already decoded, so that a "<" there would look like markup.
    const auto [info, parameters] = PostDocument::read(QString(request.body).section("&data=", 1));
    if (request.method != "POST" || request.value("user") != "velmora" || info["UserID"].toULongLong() != merchant.uid)
      return refusal("发布失败，请求无效");
    if (info["Title"].trimmed().isEmpty() || info["Phone"].isEmpty() || !info["DispCateID"].toUInt())
      return refusal("发布失败，信息不完整");
    const QString text = textOf(info, parameters);
    if (std::ranges::count(merchant.posts, text, &Post::text))
      return "<state>0</state><errcode>10</errcode><iqas><illegalreason>1</illegalreason></iqas>";

    const Post post{++lastId_, info["DispCateID"].toUInt(), text};
    merchant.posts.prepend(post);
    Standing& standing = posts_.standing(post) = {};
    standing.added = standing.refreshed = World::clock() / 1000;
    standing.picture = info["Pic"].section(QRegularExpression("[?|]"), 0, 0);
    contacts_[merchant.uid] = {{"ContactName", parameters["goblianxiren"]}, {"PhoneNum", info["Phone"]}};
    return QString("<state>1</state><infoid>%1</infoid><url>%2</url>").arg(post.id).arg(posts_.link(post));
  }

  QJsonObject contactOf(const QString& uid) const {
    using namespace velmora::proto::user;
    const Person* const merchant = people_.find(uid.toULongLong());
    if (!merchant) return {};
    return contacts_.value(merchant->uid, {{"ContactName", merchant->profile.value(USER_FIELD_REAL_NAME)},
                                           {"PhoneNum", merchant->profile.value(USER_FIELD_MOBILE)}});
  }

  Posts& posts_;
  People& people_;
  quint64 lastId_ = ids::POSTS[90'000'000];
  QHash<quint64, QJsonObject> contacts_;  // by merchant
};

const World::Member<Publishing> publishing;

}  // namespace
}  // namespace localserver
