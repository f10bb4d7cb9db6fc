/*
 * Answers the merchants' calls about posts, refreshes, pushes and balances, and serves the public
 * pages behind post links and short links. Lists start from the posts in Person, are narrowed and
 * paged, and take their changing figures from a Standing record looked up by post id. Records and
 * balances come into being with starting values when first asked for, so even a call that only
 * reads can add them. They are kept in memory, as are the shortened addresses.
 */
#include "localserver/posts/Posts.h"

#include <QtCore/QDateTime>

#include "localserver/line/MerchantOperations.h"
#include "localserver/line/Paging.h"
#include "localserver/web/HttpServer.h"
#include "user/Profile.pb.h"

namespace localserver {

using namespace velmora::proto;

namespace {

constexpr quint32 SHOWING = 1;  // the state of every post on this server

// Returns the entry for the category in the merchant's membership; null if no membership covers it.
const vip::CCateInfo* coverOf(const Person& merchant, quint32 category) {
  // The first match wins. The result points into the merchant's membership, so use it only while
  // that stays unchanged.
  for (const auto& membership : merchant.membership.vip_infos())
    for (const auto& covered : membership.cate_infos())
      if (covered.cate_id() == category) return &covered;
  return nullptr;
}

// Texts from merchants are escaped so that a "<" in a title does not become markup. One arg() call
// fills in all four values, so a "%2" inside a title is not taken for a placeholder.
QString sitePageOf(const Person& merchant, const Post& post) {
  return QString(R"(<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<body style="margin:16px;font:15px/1.7 sans-serif;color:#40352d"><h3>%1</h3>
<p style="font-size:22px;color:#f54f40">%2</p><p>%3</p><p style="color:#99928d">信息编号 %4</p>)")
      .arg(post.text.toHtmlEscaped(), Posts::priceOf(post).toHtmlEscaped(),
           merchant.profile.value(user::USER_FIELD_NICK_NAME).toHtmlEscaped(), QString::number(post.id));
}

}  // namespace

Posts::Posts(World& world) : world_(world) {
  using namespace vip;
  MerchantOperations service(world, "vip");
  service.on<CGetPostListReq, CGetPostListResp>("get_postlist", [this](Person& merchant, const auto& request,
                                                                       auto& reply) {
    // A request without states accepts all posts. One that lists states but not SHOWING succeeds
    // with an empty list.
    if (!request.state().empty() && !std::ranges::count(request.state(), SHOWING)) return PB_RESP_SUCCESS;
    // Filtering comes before paging, so that pages are counted within the chosen categories.
    for (const Post& post : pageOf(among(shownOf(merchant), request.cateid()), request.pagenum(), request.pagesize())) {
      auto& info = *reply.add_post_list();
      describe(post, info);
      const CCateInfo* const cover = coverOf(merchant, post.category);
      info.set_state(SHOWING);
      info.set_vip_post(cover ? 0 : 1);
      // The membership's name for the category is set after this one and therefore wins if both
      // exist.
      if (const QString& name = standing(post).categoryName; !name.isEmpty()) info.set_cate_name(name.toStdString());
      if (cover) info.set_cate_name(cover->cate_name());
    }
    return PB_RESP_SUCCESS;
  });
  service.on<CGetCrmPostListReq, CGetCrmPostListResp>(
      "get_crm_post_list", [this](Person& merchant, const auto& request, auto& reply) {
        // Uses the stored posts rather than shownOf(), so a recruiter's jobs do not appear here.
        for (const Post& post : pageOf(merchant.posts, request.pagenum(), request.pagesize())) {
          auto& info = *reply.add_post_list();
          info.set_title(post.text.toStdString());
          info.set_url(link(post).toStdString());
        }
        return PB_RESP_SUCCESS;
      });
  service.on<CGetFreeRefreshCountReq, CGetFreeRefreshCountResp>(
      "get_free_refresh_count", [this](Person& merchant, const auto& request, auto& reply) {
        const Post* const post = find(merchant, quint64(request.post_id()));
        // For an id that is not among the merchant's posts the count stays unset, while the cost
        // is still filled in.
        if (post) reply.set_remain_count(standing(*post).freeRefreshes);
        reply.set_cost(REFRESH_YUAN);
        return done(post);
      });
  service.on<CGetPushRemainCountReq, CGetPushRemainCountResp>(
      "get_push_remain_count", [this](Person& merchant, const auto&, auto& reply) {
        reply.set_total_count(PUSHES);
        reply.set_remain_count(PUSHES - countUnder(merchant, QRN_PUSH));
        return PB_RESP_SUCCESS;
      });
  service.on<CGetAccountBalanceReq, CGetAccountBalanceResp>(
      "get_account_balance", [this](Person& merchant, const auto& request, auto& reply) {
        reply.set_balance(0);
        // Adds up the requested accounts: untouched cash and gift accounts give 186.5 + 40 =
        // 226.5. An account listed twice counts twice.
        for (const int account : request.account_type())
          reply.set_balance(reply.balance() + balance(merchant, account));
        return PB_RESP_SUCCESS;
      });
  service.on<CGetVipUserInfoReq, CGetVipUserInfoResp>("get_user_info", [](Person& merchant, const auto&, auto& reply) {
    reply.set_user_name(merchant.profile.value(user::USER_FIELD_REAL_NAME).toStdString());
    reply.set_phone(merchant.profile.value(user::USER_FIELD_MOBILE).toStdString());
    return PB_RESP_SUCCESS;
  });

  service.on<CGetShortUrlReq, CGetShortUrlResp>("get_short_url", [this](Person&, const auto& request, auto& reply) {
    const QString address = QString::fromStdString(request.url());
    if (!QUrl(address).scheme().startsWith("http")) return PB_RESP_CLIENT_ERROR;
    // The same address keeps its number. Numbers are positions plus 1 and appear in links already
    // handed out, so entries must not be removed or reordered.
    if (!shortened_.contains(address)) shortened_.append(address);
    reply.set_short_url(QString("%1/s/%2").arg(world_.webAddress()).arg(shortened_.indexOf(address) + 1).toStdString());
    return PB_RESP_SUCCESS;
  });
  HttpServer& http = world.get<HttpServer>();
  http.on("/s/", [this](const HttpRequest& request) -> HttpResponse {
    // Text that is not a number becomes 0, then index -1, for which value() returns an empty
    // string. Numbers that are too high end in the same 404.
    const QString address = shortened_.value(request.path.section('/', -1).toInt() - 1);
    if (address.isEmpty()) return {.status = 404};
    return {.status = 302, .headers = {{"Location", QUrl(address).toEncoded()}}};
  });
  http.on("/post/", [this](const HttpRequest& request) -> HttpResponse {
    const auto found = shown(request.path.section('/', -1).toULongLong());
    if (!found) return {.status = 404};
    return {200, sitePageOf(*found->first, found->second).toUtf8(), "text/html; charset=utf-8"};
  });
}

QList<Post> Posts::shownOf(const Person& merchant) const {
  // jobsOf may be unset, and calling an empty std::function would throw.
  const QList<Post> jobs = jobsOf ? jobsOf(merchant) : QList<Post>();
  return jobs.isEmpty() ? merchant.posts : jobs;
}

// Searches merchant by merchant and returns a copy of the post, because the list from shownOf() is
// temporary. The pointer refers to the merchant held by People.
std::optional<std::pair<const Person*, Post>> Posts::shown(quint64 id) const {
  for (const Person* const merchant : world_.get<People>().all()) {
    for (const Post& post : shownOf(*merchant))
      if (post.id == id) return std::pair(merchant, post);
    // Also return the post of a closed job, which shownOf() leaves out: somebody may still have its link.
    if (const Post* const post = find(*merchant, id)) return std::pair(merchant, *post);
  }
  return std::nullopt;
}

// The pointer leads into merchant.posts, so adding or removing posts can invalidate it.
const Post* Posts::find(const Person& merchant, quint64 id) {
  const auto found = std::ranges::find(merchant.posts, id, &Post::id);
  return found == merchant.posts.end() ? nullptr : &*found;
}

// The reference stays valid while other posts get records, because std::map does not move its
// entries. Publishing overwrites the starting values for a new post.
Standing& Posts::standing(const Post& post) {
  if (const auto known = standings_.find(post.id); known != standings_.end()) return known->second;
  // The posts that the server starts with are some days old, and each has its own number of visitors.
  const qint64 added = World::now().addDays(-qint64(post.id % 9)).toSecsSinceEpoch();
  // Id 104 gives a post added 104 % 9 = 5 days ago, with 3848 % 9 = 5 visits.
  return standings_.try_emplace(post.id, Standing{added, added, quint32(post.id * 37 % 9)}).first->second;
}

// Counts posts, not refreshes: a post that has the product with 0 refreshes counts too.
quint32 Posts::countUnder(const Person& merchant, int product) {
  return quint32(
      std::ranges::count_if(merchant.posts, [&](const Post& post) { return standing(post).under(product); }));
}

vip::CVipGetIssueInfoResp Posts::yesterdayOf(const Person& merchant) {
  const QDate yesterday = World::now().date().addDays(-1);
  vip::CVipGetIssueInfoResp figures;
  // Set first, so that a merchant without posts gets zeros and the sums below have a start.
  figures.set_yesterday_add_count(0), figures.set_yesterday_visit_count(0);
  for (const Post& post : shownOf(merchant)) {
    const Standing& one = standing(post);
    if (QDateTime::fromSecsSinceEpoch(one.added).date() == yesterday)
      figures.set_yesterday_add_count(figures.yesterday_add_count() + 1);
    figures.set_yesterday_visit_count(figures.yesterday_visit_count() + one.visits);
  }
  return figures;
}

QString Posts::link(const Post& post) const {
  return QString("%1/post/%2").arg(world_.webAddress()).arg(post.id);
}

// Searches only the last word for "元" or "万": a text ending in " 4800元/月" gives "4800元/月", one
// ending in " 带车位" gives "面议".
QString Posts::priceOf(const Post& post) {
  const QString last = post.text.section(' ', -1);
  return last.contains("元") || last.contains("万") ? last : "面议";
}

double& Posts::balance(const Person& merchant, int account) {
  const double start = account == vip::ACCOUNT_CASH ? 186.5 : account == vip::ACCOUNT_GIFT ? 40 : 0;
  // The starting amount applies only to the first request for this merchant and account, as
  // try_emplace() leaves an existing entry alone. Callers change the balance by assigning to the
  // returned reference.
  return balances_.try_emplace({merchant.uid, account}, start).first->second;
}

const World::Member<Posts> postService;

}  // namespace localserver
