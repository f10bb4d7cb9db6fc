#include "localserver/calls/Terms.h"
#include "localserver/people/People.h"
#include "localserver/posts/FormFields.h"
#include "localserver/web/WebSessions.h"

namespace localserver {
namespace {

using namespace velmora::proto;

// The posts of any trade, and what their merchant can spend on them.
struct PostTerms {
  explicit PostTerms(World& world) {
    // A shop's own page lists the life services, all of them by number. Who answers a customer looks for what that one
    // wants, whether he has any or not.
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
        .has("pagesize", integer(1, 1000));  // a refresh asks for all that are shown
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
    // Opened by whoever has the link, and from the list of a shop's posts, which adds two fields to it.
    Terms(world, "/s/");
    Terms(world, "/post/").may("-15", is("1")).may("refresh", is("false"));
  }

 private:
  static constexpr int LIFE_SERVICES = 167, NO_CITY = 1;  // a membership that names none counts for Beijing

  static QString all(const Asked& asked, const QString& field) {
    QStringList values = asked.call.values.values(field);
    std::ranges::sort(values, {}, [](const QString& value) { return value.toInt(); });
    return values.join(',');
  }

  // Of several the first of these. Recruiters are members elsewhere.
  static int tradeOf(const Person* merchant) {
    if (merchant)
      for (const int trade : {vip::QRN_FATHER_TYPE_FANGCHAN, vip::QRN_FATHER_TYPE_SHENGHUO, vip::QRN_FATHER_TYPE_QICHE})
        if (std::ranges::count(merchant->membership.vip_infos(), trade, &vip::CVipInfo::qrn_father_type)) return trade;
    return vip::QRN_FATHER_TYPE_OTHER;
  }

  static bool isShopPage(const Asked& asked) {
    return all(asked, "state") == "1,11,12";  // whoever chose that trade at the login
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
