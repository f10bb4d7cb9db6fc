#include "localserver/posts/Channels.h"
#include "localserver/posts/Posts.h"

namespace localserver {
namespace {

using namespace velmora::proto;

// An estate agent's listings: the lists, what is marked in them, and the marks themselves.
struct ListingTerms {
  explicit ListingTerms(World& world) {
    // A list of the stock or of what is pushed goes by the membership's product, one of marked listings by the mark.
    Terms(world, "vip.get_fangchan_postlist")
        .may("type", oneOf({vip::GET_ANGCHAN_REPERTORY_POST_LIST, vip::GET_ANGCHAN_PUSH_POST_LIST}))
        .each("cateid", categoryOfHis())
        .inPages("pagenum")
        .has("pagesize", integer(1, 1000))
        .may("productid", is("100301"))
        .has("qrn_type", oneOf({0, vip::QRN_REALHOUSE, vip::QRN_FREETAX}))
        .holds([](const Asked& asked) {
          const auto& values = asked.call.values;
          const bool byProduct = values.contains("type"), isMarked = asked.call.value("qrn_type") != "0";
          if (!values.contains("cateid")) return "no category";
          return byProduct == isMarked || byProduct != values.contains("productid") ? "neither kind of list" : "";
        });
    // Without ids when there is nothing to describe.
    Terms(world, "vip.get_fangchan_post_info").each("post_id", hisPost()).may("get_refresh_count", is("true"));
    Terms(world, "vip.get_fangchan_post_type_count")
        .has("qrn_type", oneOf({vip::QRN_REALHOUSE, vip::QRN_FREETAX}))
        .has("city_id", ofTaxFree(cityOfMark()))
        .has("cate_id", ofTaxFree(shortChannelOfHis()));

    Terms(world, "vip.fangchan_post_operator")
        .changes()
        .has("post_id", hisPost())
        .has("qrn_type", markOfPost())
        .has("op_type", oneOf({vip::OP_REFRESH, vip::OP_SET, vip::OP_CANCLE}))
        .has("city_id", ofMarking(cityOfMark()))
        .has("cate_id", ofMarking(singleChannel()))
        .has("username",
             [](const Asked& asked, const QString& value) { return unlessOwn(asked, &Person::account, value); })
        .has("passwd", anything())  // judged below, where nothing tells it
        .holds([](const Asked& asked) { return unlessOwn(asked, &Person::password, asked.call.value("passwd")); });

    for (const char* promoted : {"/business/getlist", "/business/top/getlist", "/business/advt/getlist"})
      Terms(world, promoted).loggedIn().has("cid", channelOfHis()).inPages("pagenum").has("pagesize", integer(1, 50));
  }

 private:
  static QString unlessOwn(const Asked& asked, QString Person::*own, const QString& value) {
    return asked.merchant && asked.merchant->*own == value ? "" : "not what he logs in with";
  }

  // The first city of the membership that has the mark; 0 without one.
  static Judge cityOfMark() {
    return [](const Asked& asked, const QString& value) {
      int city = 0;
      if (asked.merchant)
        for (const auto& membership : asked.merchant->membership.vip_infos())
          if (city == 0 && membership.qrn_type() == asked.call.value("qrn_type").toInt() &&
              membership.city_id_size() > 0)
            city = membership.city_id(0);
      return value.toInt() == city ? QString() : QString("not the membership's, %1").arg(city);
    };
  }

  // Homes to let are real ones, those to sell free of tax.
  static Judge markOfPost() {
    return [](const Asked& asked, const QString& value) {
      const QString channel = value.toInt() == vip::QRN_FREETAX ? "12" : "8|10";
      return channelOfPost("post_id")(asked, channel).isEmpty() ? "" : "no mark for such a listing";
    };
  }

  // The number of the channel, which the two of rent together have not.
  static Judge singleChannel() {
    return [](const Asked& asked, const QString& value) {
      return channelOfPost("post_id")(asked, value == "0" ? "8|10" : value);
    };
  }

  // The count of real homes and a refresh under a mark leave it open.
  static Judge zeroIf(const QString& field, int special, const Judge& judge) {
    return [=, zero = is("0")](const Asked& asked, const QString& value) {
      return (asked.call.value(field).toInt() == special ? zero : judge)(asked, value);
    };
  }
  static Judge ofTaxFree(const Judge& judge) { return zeroIf("qrn_type", vip::QRN_REALHOUSE, judge); }
  static Judge ofMarking(const Judge& judge) { return zeroIf("op_type", vip::OP_REFRESH, judge); }
};

const World::Member<ListingTerms> listingTerms;

}  // namespace
}  // namespace localserver
