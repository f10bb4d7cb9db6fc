/*
 * Answers the web requests to view, set up, and pause or resume a post's smart promotion. A view
 * returns the form with the stored settings and records it in Offers; a commit checks the request,
 * charges the merchant and replaces those settings. Whether a promotion exists and runs is kept in
 * Posts as the post's standing, and the ids depend on it: they are 0 while the post was never
 * promoted.
 */
#include <QtCore/QJsonArray>

#include "localserver/Files.h"
#include "localserver/pay/Offers.h"
#include "localserver/pay/Till.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Serves smart promotions, which are paid per click. A post has at most one, which is running or paused.
class SmartPromotions {
 public:
  explicit SmartPromotions(World& world) : till_(world.get<Till>()), posts_(world.get<Posts>()) {
    till_.onPost("/business/advt/getentry/", [this, &offers = world.get<Offers>()](auto&, const Post& post, auto&) {
      return Till::Said{offers.smart[post.id] = entry(post)};
    });
    till_.onPost("/business/advt/commitadvt",
                 [this](const Person& merchant, const Post& post, const HttpRequest& request) {
                   return Till::Said{{}, commit(merchant, post, request)};
                 });
    till_.onPost("/business/advt/updatestate", [this](auto&, const Post& post, const HttpRequest& request) {
      if (subscriptionOf(post) == 0) throw Till::Refusal{"推广不存在"};
      // Any state but "0" pauses. entry() uses the same coding in advtState: 0 for running, 1
      // otherwise.
      const bool on = request.value("state") == "0";
      posts_.standing(post).smart = on ? Standing::RUNNING : Standing::OVER;
      return Till::Said{{}, on ? "推广已开启" : "推广已暂停"};
    });
    // The picture of the promotions that the server starts with.
    world.get<WebServices>().http.on("/bidding/tiny/room.jpg", [](const HttpRequest&) -> HttpResponse {
      return {200, contentsOf("chat/room.jpg"), "image/jpeg"};
    });
  }

 private:
  struct Settings {
    QString bid = "0.5", budget = "20", picture = {};
    QStringList categories = {}, cities = {"1"};
  };

  // Returns one of the three ids of the post's promotion. `kind` is the range of this id: ids::SUBSCRIPTIONS, CAMPAIGNS
  // or CREATIVES. Returns 0 if the post was never promoted.
  qint64 numberOf(const Post& post, const IdRange& kind) {
    if (posts_.standing(post).smart == Standing::NEVER) return 0;
    // The size is taken before the insertion, so the first promoted post asked about gets 0 and
    // the next 1, while a known post keeps its number. Entries are never erased, so no number is
    // given twice.
    return qint64(kind[numbers_.try_emplace(post.id, numbers_.size()).first->second]);
  }
  qint64 subscriptionOf(const Post& post) { return numberOf(post, ids::SUBSCRIPTIONS); }

  static QJsonArray targets(const QList<std::pair<int, QString>>& all, const QStringList& inUse, const QString& kind) {
    QJsonArray list;
    for (const auto& [id, name] : all)
      list.append(QJsonObject{
          {kind + "Id", id}, {kind + "Name", name}, {"isUse", inUse.contains(QString::number(id))}, {"canUse", true}});
    return list;
  }

  QJsonObject entry(const Post& post) {
    const QString picture = subscriptionOf(post) ? "/bidding/big/room.jpg" : "";
    const Settings usual{.picture = picture, .categories = {QString::number(post.category)}};
    // The usual settings are stored only if the post has none yet. Later views show the stored
    // ones until commit() replaces them.
    const Settings& set = settings_.try_emplace(post.id, usual).first->second;
    return {{"defaultBid", set.bid},
            {"minBid", 0.1},
            {"maxBid", 5},
            {"defaultBudget", set.budget},
            {"minBudget", 2},
            {"maxBudget", 500},
            {"cateId", int(post.category)},
            {"localId", 1},
            {"cateList", targets({{post.category, post.category == 12 ? "二手房" : "租房"}, {1, "全部房产"}},
                                 set.categories, "cate")},
            {"localList", targets({{1, "北京"}, {18, "天津"}, {772, "廊坊"}, {424, "保定"}}, set.cities, "local")},
            {"couponFlag", 1},
            {"couponDesc", ""},
            {"campaignId", numberOf(post, ids::CAMPAIGNS)},
            {"subscribeId", subscriptionOf(post)},
            {"creativeId", numberOf(post, ids::CREATIVES)},
            {"picUrl", set.picture},
            {"advtDesc", "信息展示在列表页的推广位，按点击计费，当日预算用完后自动暂停。"},
            {"advtState", posts_.standing(post).smart == Standing::RUNNING ? 0 : 1}};
  }

  QString commit(const Person& merchant, const Post& post, const HttpRequest& request) {
    const bool isNew = subscriptionOf(post) == 0;
    // For a new promotion the id must be 0, which an unreadable number also gives. A form opened
    // before the promotion existed is refused afterwards, and cannot overwrite its settings.
    if (request.value("subscribeId").toLongLong() != subscriptionOf(post))
      throw Till::Refusal{"推广状态已变化，请刷新后再试"};
    if (request.value("picUrl").isEmpty()) throw Till::Refusal{"请上传推广图片"};
    // Comes after the checks, so that a request refused by them costs nothing, and before the
    // changes, so that an exception here would leave settings and standing as they were.
    till_.charge(merchant, Till::SMART, 0, request.value("couponCodes"));
    // The budget arrives under the key "buget". The ids "1,12" become two entries; an empty text
    // becomes one empty entry, which matches no target.
    settings_[post.id] = {request.value("bid"), request.value("buget"), request.value("picUrl"),
                          request.value("cateIds").split(','), request.value("localIds").split(',')};
    // Editing a paused promotion leaves it paused.
    if (isNew) posts_.standing(post).smart = Standing::RUNNING;
    return isNew ? "推广设置成功" : "修改成功";
  }

  Till& till_;
  Posts& posts_;
  std::map<quint64, Settings> settings_;  // by post
  // By post: the promotion's number, counted from 0. Its three ids are this number plus the start of their ranges.
  std::map<quint64, quint64> numbers_;
};

const World::Member<SmartPromotions> smartPromotions;

}  // namespace
}  // namespace localserver
