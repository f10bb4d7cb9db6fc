/*
 * Answers an estate agent's requests for listings, from the app's "vip" service and from web pages
 * of promoted posts. Both ways pick the agent's posts by category, filter them, cut out a page and
 * fill in each row through describe(). The marks and refresh counts live in the Standing that
 * Posts keeps for a post; an entry in its `refreshes` stands for a mark. operate() changes these
 * entries, so its effect shows in the next list or count.
 */
#include <QtCore/QDateTime>
#include <QtCore/QJsonArray>
#include <QtCore/QRegularExpression>

#include "localserver/house/Auctions.h"
#include "localserver/line/MerchantOperations.h"
#include "localserver/line/Paging.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/WebServices.h"

namespace localserver {

using namespace velmora::proto;

namespace {

// Serves an estate agent's posts. The "vip" service lists them, and marks them as real or free of tax. The web server
// lists the promoted ones.
class Listings {
 public:
  explicit Listings(World& world);

 private:
  // Returns the state that a list of promoted posts shows for a post; empty if the post is not in that list.
  using StateOf = std::function<QString(const Person&, const Post&)>;
  void servePromoted(World& world, const char* path, StateOf stateOf);
  // Fills in the details of a post. `product` selects the mark whose refresh count is shown;
  // callers without a particular mark pass 0.
  void describe(const Post& post, int product, vip::CFangChanPostInfo& info);
  // Marks a listing as real or free of tax, removes this mark, or refreshes the listing. Returns the reason if this is
  // refused, and an empty text if it is done.
  QString operate(const Person& broker, const vip::COperatorFangChanPostReq& request);

  Posts& posts_;
  const Places& places_;
};

Listings::Listings(World& world) : posts_(world.get<Posts>()), places_(world.get<Places>()) {
  using namespace vip;
  MerchantOperations service(world, "vip");
  service.on<CVipFangChanGetPostListReq, CVipFangChanGetPostListResp>(
      "get_fangchan_postlist", [this](Person& broker, const auto& request, auto& reply) {
        // A request for pushed listings is treated as one for the push mark. Product 0 means the
        // whole stock, which isn't filtered.
        const int product = request.type() == GET_ANGCHAN_PUSH_POST_LIST ? int(QRN_PUSH) : request.qrn_type();
        QList<Post> listed = Posts::among(broker, request.cateid());
        if (product) listed.removeIf([&](const Post& post) { return !posts_.standing(post).under(product); });
        // Pages are cut after filtering, so that a page isn't short merely because other listings
        // were dropped.
        for (const Post& post : pageOf(listed, request.pagenum(), request.pagesize()))
          describe(post, product, *reply.add_post_list());
        return PB_RESP_SUCCESS;
      });
  service.on<CGetFangChanPostInfoReq, CGetFangChanPostInfoResp>(
      "get_fangchan_post_info", [this](Person& broker, const auto& request, auto& reply) {
        for (const quint64 id : request.post_id()) {
          const Post* const post = Posts::find(broker, id);
          // Unknown ids are skipped, so the reply can have fewer entries than the request.
          if (!post) continue;
          auto& info = *reply.add_post_infos();
          describe(*post, 0, info);
          if (!request.get_refresh_count()) continue;
          for (const auto& [product, count] : posts_.standing(*post).refreshes) {
            auto& entry = *info.add_new_refresh_count();
            entry.set_qrn_type(product);
            entry.set_refresh_count(count);
          }
        }
        return PB_RESP_SUCCESS;
      });
  service.on<CGetFangChanPostTypeCountReq, CGetFangChanPostTypeCountResp>(
      "get_fangchan_post_type_count", [this](Person& broker, const auto& request, auto& reply) {
        const auto counts = [&](const Post& post) {
          // Category 0 counts the listings of all categories.
          const bool inCategory = !request.cate_id() || post.category == request.cate_id();
          return inCategory && posts_.standing(post).under(request.qrn_type());
        };
        reply.set_count(quint32(std::ranges::count_if(broker.posts, counts)));
        return PB_RESP_SUCCESS;
      });
  service.on<COperatorFangChanPostReq, COperatorFangChanPostResp>(
      "fangchan_post_operator", [this](Person& broker, const auto& request, auto& reply) {
        const QString refusal = operate(broker, request);
        // A refusal is part of the reply's body. The call itself still counts as a success, so
        // clients find the reason in error_msg.
        reply.set_error_code(refusal.isEmpty() ? 0 : 1);
        reply.set_error_msg(refusal.isEmpty() ? "操作成功" : refusal.toStdString());
        return PB_RESP_SUCCESS;
      });

  // The state joins one character for each running promotion: a post with a bid above 0 and a
  // running top placement shows "竞顶". Without any, the text is empty and the post is left out.
  servePromoted(world, "/business/getlist", [this, &auctions = world.get<Auctions>()](auto& broker, auto& post) {
    const auto isOffer = [&](const Auctions::Bid& bid) { return bid.post.id == post.id && bid.fen > 0; };
    const Standing& standing = posts_.standing(post);
    return QString(std::ranges::any_of(auctions.bidsOf(broker), isOffer) ? "竞" : "") +
           (standing.top == Standing::RUNNING ? "顶" : "") + (standing.smart == Standing::RUNNING ? "智" : "");
  });
  servePromoted(world, "/business/top/getlist", [this](auto&, auto& post) {
    // The state serves as an index. Index 0 gives an empty text, as does an index past the end,
    // and this keeps the post out of the list.
    return QStringList{"", "置顶中", "已过期"}.value(posts_.standing(post).top);
  });
  servePromoted(world, "/business/advt/getlist", [this](auto&, auto& post) {
    return QStringList{"", "使用中", "已暂停"}.value(posts_.standing(post).smart);
  });
}

// Registers a page that lists the posts for which `stateOf` returns a text. The request's uid must
// belong to a known person, and the handler is registered through loggedIn().
void Listings::servePromoted(World& world, const char* path, StateOf stateOf) {
  const auto page = [this, &people = world.get<People>(), stateOf](const HttpRequest& request) {
    QList<quint32> categories;
    // "8|10" gives the categories 8 and 10. A part that is no number becomes 0.
    for (const QString& id : request.value("cid").split('|')) categories.append(id.toUInt());
    const Person& broker = *people.find(request.value("uid").toULongLong());
    QList<Post> listed = Posts::among(broker, categories);
    listed.removeIf([&](const Post& post) { return stateOf(broker, post).isEmpty(); });
    QJsonArray rows;
    for (const Post& post : pageOf(listed, request.value("pagenum").toUInt(), request.value("pagesize").toUInt())) {
      vip::CFangChanPostInfo info;
      describe(post, 0, info);
      rows.append(QJsonObject{{"infoId", qint64(post.id)},
                              {"state", stateOf(broker, post)},
                              {"postDate", qint64(info.add_time()) * 1000},
                              {"title", post.text},
                              {"postUrl", posts_.link(post)},
                              {"village", info.village().c_str()},
                              {"houseType", info.house_type().c_str()},
                              {"price", info.price().c_str()},
                              {"visCount", int(info.yesterday_visit_count())},
                              {"delete_enable", 0},
                              {"push_enable", int(info.push_enable())},
                              {"freetax_hourse", info.freetax_hourse()},
                              {"real_hourse", info.real_hourse()}});
    }
    return answered(rows);
  };
  WebServices& web = world.get<WebServices>();
  web.http.on(path, web.loggedIn(page));
}

void Listings::describe(const Post& post, int product, vip::CFangChanPostInfo& info) {
  posts_.describe(post, info);
  // Takes the first match in the post's text, such as "3居" or "3居室" with the one character before
  // it, or "主卧". Without a match the house type is empty.
  static const QRegularExpression rooms("\\S居室?|[主次]卧");
  info.set_house_type(rooms.match(post.text).captured().toStdString());
  // Leaves the bare number: "9000元/月" becomes "9000".
  info.set_price(Posts::priceOf(post).remove(QRegularExpression("元/月|万")).toStdString());
  // The village and both areas stay unset if the text names no known community. Otherwise the
  // community's locality and that locality's parent must both exist, since they are used
  // unchecked.
  if (const Community* community = places_.communityIn(post.text)) {
    const Locality& area = *places_.locality(community->area);
    info.set_village(community->name.toStdString());
    info.set_business_area(area.name.toStdString());
    info.set_area(places_.locality(area.parent)->name.toStdString());
  }
  const Standing& standing = posts_.standing(post);
  info.set_real_hourse(standing.under(vip::QRN_REALHOUSE));
  info.set_freetax_hourse(standing.under(vip::QRN_FREETAX));
  info.set_push_hourse(standing.under(vip::QRN_PUSH));
  info.set_push_enable(info.push_hourse());  // despite the field's name, 0 means that the listing can be pushed
  info.set_calcel_push_enable(!info.push_hourse());
  // at() throws if there is no entry for the product, so the mark is tested first.
  if (standing.under(product)) info.set_refresh_count(quint32(standing.refreshes.at(product)));
}

// The checks run in a fixed order, from login to listing to membership, and the first that fails
// gives the reason. Nothing is changed before all of them have passed.
QString Listings::operate(const Person& broker, const vip::COperatorFangChanPostReq& request) {
  if (request.username() != broker.account.toStdString() || request.passwd() != broker.password.toStdString())
    return "账号或密码错误";
  const Post* const post = Posts::find(broker, request.post_id());
  if (!post) return "房源不存在或已删除";
  const int product = request.qrn_type();
  if (!std::ranges::count(broker.membership.vip_infos(), product, &vip::CVipInfo::qrn_type)) return "您尚未开通该服务";

  Standing& standing = posts_.standing(*post);
  if (request.op_type() == vip::OP_SET) {
    // Keeps an existing entry: setting a mark again after 3 refreshes leaves the count at 3, while
    // a new mark starts at 0.
    standing.refreshes.try_emplace(product, 0);
  } else if (!standing.under(product)) {
    // Must come before the two branches below. Otherwise a refresh would create the missing entry
    // and thereby set the mark.
    return "该房源未设置此标签";
  } else if (request.op_type() == vip::OP_CANCLE) {
    // The count goes with the mark, so a mark that is set again later starts from 0.
    standing.refreshes.erase(product);
  } else {
    // Unlike a refresh in Elsewhere or OwnPosts, this neither moves the post to the front nor uses
    // up a free refresh.
    ++standing.refreshes[product];
    standing.refreshed = World::clock() / 1000;
  }
  return {};
}

const World::Member<Listings> listings;

}  // namespace
}  // namespace localserver
