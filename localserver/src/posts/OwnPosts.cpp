/*
 * Handles the relayed requests to refresh or delete one post, and fills the demo dealer's account
 * with posts when the world is set up. Both requests take the same path: the id is cut from the
 * end of the URL, the post is looked up among the merchant's own, and a method returns a Verdict
 * that becomes the JSON answer. Refreshing works on the same Standing and cash balance that Posts
 * gives to other parts of the server.
 */
#include <QtCore/QDateTime>
#include <QtCore/QJsonDocument>

#include "localserver/Demo.h"
#include "localserver/people/UserService.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Refreshes and deletes a merchant's posts, as the site does. Also gives the demo's furniture dealer three pages of
// posts.
class OwnPosts {
 public:
  explicit OwnPosts(World& world) : posts_(world.get<Posts>()) {
    stock(*world.get<People>().findAccount("jiaju"));

    // Binds a folder to the method that does its work. An id that is no number is read as 0, and a
    // post that isn't found is answered with "fail" and a reason.
    const auto action = [&](const char* folder, Verdict (OwnPosts::*work)(Person&, const Post&)) {
      world.get<UserService>().onRelayed(folder, [this, work](Person& merchant, const HttpRequest& request) {
        const Post* const post = Posts::find(merchant, request.path.section('/', -1).toULongLong());
        const Verdict verdict = post ? (this->*work)(merchant, *post) : Verdict{false, "信息不存在或已删除"};
        const QJsonObject page{{"result", verdict.isDone ? "succ" : "fail"}, {"reason", verdict.reason}};
        return QString(QJsonDocument(page).toJson(QJsonDocument::Compact));
      });
    };
    action("/external/velmorarefresh/", &OwnPosts::refresh);
    action("/myapi/infodeletep/", &OwnPosts::remove);

    WebServices& web = world.get<WebServices>();
    // Returns the merchant's kind of user on the housing site. Users of kind 2 pay 2 yuan if a refresh is not free.
    web.http.on("/house/getusertype", web.loggedIn([](const HttpRequest&) { return json({{"utype", 2}}); }));
  }

 private:
  struct Verdict {
    bool isDone;
    QString reason = {};
  };
  static constexpr quint32 FURNITURE = 25, SHOP = 14, USED_CAR = 29;
  static constexpr int PIECES = 44;
  static constexpr double FEE_YUAN = 2;

  static void stock(Person& dealer) {
    static const QStringList pieces{"1.4米办公桌",     "网布转椅",   "铁皮文件柜", "三人位布艺沙发",
                                    "1.8米实木双人床", "十人会议桌", "推拉门衣柜", "前台接待台",
                                    "餐桌带四椅",      "仓储货架",   "真皮老板椅"};
    static const QStringList states{"九成新", "公司搬迁处理", "八成新", "样板间撤下 几乎全新 同城免费送货安装"};
    // Starts one below the range because each post increments the id first. The dealer gets 2 + 44
    // + 1 = 47 posts with consecutive ids.
    quint64 id = demo::FURNITURE.first - 1;
    dealer.posts.append({++id, SHOP, "十里河家具城 临街商铺转让 60m² 9000元/月"});
    dealer.posts.append({++id, USED_CAR, "2018年 厢式小货车 手动挡 7.5万公里 2.8万元"});
    for (int number = 0; number < PIECES; ++number) {
      // 11 pieces and 4 states have no common factor, so the 44 posts show each pairing exactly
      // once.
      const QString& piece = pieces[number % pieces.size()];
      // Prices stay between 120 and 1419. Number 8 gives 1360 % 1300 = 60, so 180 yuan.
      const int yuan = 120 + number * 170 % 1300;
      dealer.posts.append(
          {++id, FURNITURE, QString("%1 %2 %3元").arg(piece, states[number % states.size()]).arg(yuan)});
    }
    dealer.posts.append({++id, SHOP, "廊坊香河家具城 临街展厅转让 120m² 6000元/月"});
  }

  // `post` must be the element in merchant.posts and not a copy, because its place is worked out
  // from its address.
  Verdict refresh(Person& merchant, const Post& post) {
    Standing& standing = posts_.standing(post);
    double& cash = posts_.balance(merchant, velmora::proto::vip::ACCOUNT_CASH);
    // Kept in a variable, because the count may drop to 0 below while the answer still depends on
    // whether this refresh was free.
    const bool isFree = standing.freeRefreshes > 0;
    // Refused before anything changes. With 5 yuan and no free refresh left, the refresh goes
    // through and leaves 3.
    if (!isFree && cash < FEE_YUAN) return {false, "余额不足，请充值后再刷新"};
    standing.refreshed = World::clock() / 1000;
    if (isFree)
      --standing.freeRefreshes;
    else
      cash -= FEE_YUAN;
    const qsizetype place = &post - merchant.posts.constData();
    merchant.posts.move(place, 0);
    return {true, isFree ? QString() : QString("刷新成功，已扣费%1元").arg(FEE_YUAN)};
  }

  Verdict remove(Person& merchant, const Post& post) {
    // The id is copied into the lambda, because `post` refers to an element of the very list that
    // is being changed.
    merchant.posts.removeIf([id = post.id](const Post& one) { return one.id == id; });
    return {true};
  }

  Posts& posts_;
};

const World::Member<OwnPosts> ownPosts;

}  // namespace
}  // namespace localserver
