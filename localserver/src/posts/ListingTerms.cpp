#include "localserver/posts/Channels.h"
#include "localserver/posts/Posts.h"

namespace localserver {
namespace {

using namespace velmora::proto;

// The allowed fields and values of the calls that read an estate agent's listings, or mark a listing as real or free of
// tax.
struct ListingTerms {
  explicit ListingTerms(World& world) {
    // Clients request the stock or the pushed listings by `type` and `productid`, and the marked listings by
    // `qrn_type`.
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
    // This call reads the details of listings by their ids. Clients also send it for an empty list, without any id.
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
        .has("passwd", anything())  // checked by the rule below, whose complaint does not show the password
        .holds([](const Asked& asked) { return unlessOwn(asked, &Person::password, asked.call.value("passwd")); });

    for (const char* promoted : {"/business/getlist", "/business/top/getlist", "/business/advt/getlist"})
      Terms(world, promoted).loggedIn().has("cid", channelOfHis()).inPages("pagenum").has("pagesize", integer(1, 50));
  }

 private:
  static QString unlessOwn(const Asked& asked, QString Person::*own, const QString& value) {
    return asked.merchant && asked.merchant->*own == value ? "" : "not what he logs in with";
  }

  // Accepts only one city: the first in the membership that allows the merchant to set the mark in `qrn_type`. If there
  // is no such city, accepts only 0.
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

  // Accepts the mark that fits the listing: "real" for homes to let, "free of tax" for homes to sell.
  static Judge markOfPost() {
    return [](const Asked& asked, const QString& value) {
      const QString channel = value.toInt() == vip::QRN_FREETAX ? "12" : "8|10";
      return channelOfPost("post_id")(asked, channel).isEmpty() ? "" : "no mark for such a listing";
    };
  }

  // Accepts only the listing's channel. The field holds a single number, so 0 stands for the channel of rent, "8|10".
  static Judge singleChannel() {
    return [](const Asked& asked, const QString& value) {
      return channelOfPost("post_id")(asked, value == "0" ? "8|10" : value);
    };
  }

  // Returns a judge that accepts only 0 if the call's field `field` has the value `special`, and otherwise uses
  // `judge`. For example, a call to refresh a listing has 0 as its city.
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
