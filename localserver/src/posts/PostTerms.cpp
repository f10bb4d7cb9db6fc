#include "localserver/calls/Terms.h"
#include "localserver/people/People.h"
#include "localserver/posts/FormFields.h"
#include "localserver/web/WebSessions.h"

namespace localserver {
namespace {

using namespace velmora::proto;

// The allowed fields and values of the calls about posts of any trade, and about the money, refreshes and pushes that
// merchants can use for their posts.
struct PostTerms {
  explicit PostTerms(World& world) {
    // Besides the merchant's own categories, accept:
    // - all life services, for the posts tab of a shop
    // - a category in which a customer looks for something: to answer the customer, the client requests posts of this
    //   category
    Terms(world, "vip.get_postlist")
        .each("cateid",
              [his = categoryOfHis()](const Asked& asked, const QString& value) {
                const bool isWanted = !asked.world.get<People>().customersFor(value.toUInt()).isEmpty();
                return isShopPage(asked) || isWanted ? QString() : his(asked, value);
              })
        .inPages("pagenum")
        .has("pagesize", integer(1, 1000))
        .each("state", oneOf({1, 3, 11, 12}))
        .holds([](const Asked& asked) {
          if (isShopPage(asked))
            return asked.call.values.count("cateid") == LIFE_SERVICES ? "" : "not all life services";
          return all(asked, "state") == "1,3,11,12" ? "" : "not the states of a list";
        });
    Terms(world, "vip.get_crm_post_list")
        .has("qrn_father_type",
             [](const Asked& asked, const QString& value) {
               return value.toInt() == tradeOf(asked.merchant) ? "" : "not his trade";
             })
        .inPages("pagenum")
        // Allow long pages: to refresh a list, a client requests all rows of the list so far in a single page.
        .has("pagesize", integer(1, 1000));
    Terms(world, "vip.get_free_refresh_count").has("post_id", hisPost()).has("cookie", hisCookie());
    Terms(world, "vip.get_push_remain_count")
        .has("qrn_type", integer(vip::QRN_OTHER, vip::QRN_ERSHOUCHE_HONEST_V21))
        .has("cate_id", categoryOfHis())
        .has("city_id", city())
        .holds([](const Asked& asked) { return hasMembership(asked) ? "" : "no membership of his"; });
    Terms(world, "vip.get_account_balance").each("account_type", integer(1, 3)).holds([](const Asked& asked) {
      const QString accounts = all(asked, "account_type");
      return accounts == "1,2" || accounts == "1,2,3" ? "" : "not the accounts that are spent together";
    });
    Terms(world, "vip.get_user_info").has("cate_id", [](const Asked& asked, const QString& value) {
      return value == "0" || asked.world.get<FormFields>().lists.contains(value) ? "" : "no form's category";
    });

    Terms(world, "vip.get_short_url").has("url", webAddress());
    // Needs no login: anybody can open a post by its link. A shop's posts tab adds the parameters "-15" and "refresh".
    Terms(world, "/s/");
    Terms(world, "/post/").may("-15", is("1")).may("refresh", is("false"));
  }

 private:
  static constexpr int LIFE_SERVICES = 167, NO_CITY = 1;  // for a membership without a city, clients send 1 (Beijing)

  static QString all(const Asked& asked, const QString& field) {
    QStringList values = asked.call.values.values(field);
    std::ranges::sort(values, {}, [](const QString& value) { return value.toInt(); });
    return values.join(',');
  }

  // Returns the first of three trades (real estate, life services, cars) in which the merchant has a membership.
  // Returns OTHER for all other merchants, such as recruiters.
  static int tradeOf(const Person* merchant) {
    if (merchant)
      for (const int trade : {vip::QRN_FATHER_TYPE_FANGCHAN, vip::QRN_FATHER_TYPE_SHENGHUO, vip::QRN_FATHER_TYPE_QICHE})
        if (std::ranges::count(merchant->membership.vip_infos(), trade, &vip::CVipInfo::qrn_father_type)) return trade;
    return vip::QRN_FATHER_TYPE_OTHER;
  }

  static bool isShopPage(const Asked& asked) {
    // Do not check whether the merchant has a membership for life services. Every merchant who has chosen this trade at
    // the login has the posts tab of a shop.
    return all(asked, "state") == "1,11,12";
  }

  static Judge hisCookie() {
    return [](const Asked& asked, const QString& value) {
      const bool isHis = asked.world.get<WebSessions>().hasCookie(QByteArray::number(asked.call.uid), value.toUtf8());
      return isHis ? "" : "not his cookie";
    };
  }

  static bool hasMembership(const Asked& asked) {
    const auto number = [&](const char* field) { return asked.call.value(field).toInt(); };
    return asked.merchant && std::ranges::any_of(asked.merchant->membership.vip_infos(), [&](const auto& one) {
             const bool isThere = one.city_id().empty() ? number("city_id") == NO_CITY
                                                        : std::ranges::count(one.city_id(), number("city_id")) > 0;
             return isThere && one.qrn_type() == number("qrn_type") &&
                    std::ranges::count(one.cate_infos(), quint32(number("cate_id")), &vip::CCateInfo::cate_id);
           });
  }
};

const World::Member<PostTerms> postTerms;

}  // namespace
}  // namespace localserver
