#include "localserver/car/CarTerms.h"
#include "localserver/car/UrgentBoard.h"
#include "localserver/posts/DocumentTerms.h"

namespace localserver {
namespace {

constexpr int LONGEST_CONTENT = 200, LONGEST_NAME = 5, MOST_PICTURES = 4, CAR_TRADE = 5;

Judge kind() {
  return oneOf({UrgentBoard::WANT, UrgentBoard::SELL});
}

Judge hisNotice() {
  return [](const Asked& asked, const QString& value) {
    const bool isHis = std::ranges::any_of(asked.world.get<UrgentBoard>().notices, [&](const auto& notice) {
      return notice.id == value.toULongLong() && notice.poster == asked.call.uid;
    });
    return isHis ? "" : "nothing of his on the board";
  };
}

QString wrongTrade(const Asked& asked) {
  if (!asked.merchant) return {};
  const auto& memberships = asked.merchant->membership.vip_infos();
  const bool isDealer =
      std::ranges::any_of(memberships, [](const auto& one) { return one.qrn_father_type() == CAR_TRADE; });
  return asked.call.value("IsBiz") == (isDealer ? "true" : "false") ? "" : "a dealer, or none";
}

// The allowed fields and values of the calls to the board of urgent offers.
struct UrgentTerms {
  explicit UrgentTerms(World& world) {
    Terms(world, "/ershouche/jqjs/list")
        .by("GET")
        .loggedIn()
        .has("type", kind())
        .inPages("page")
        .has("size", is("35"))
        .may("city", carArea());
    Terms(world, "/ershouche/jqjs/manage")
        .by("GET")
        .loggedIn()
        .has("type", kind())
        .inPages("page")
        .has("size", is("35"));
    // These calls carry the merchant's uid twice: in the address, and in the form with the fields that every call has.
    const auto action = [&](const char* path) {
      return Terms(world, path).by("POST").loggedIn().each("uid", himself());
    };
    action("/ershouche/jqjs/getremain");
    for (const char* path : {"/ershouche/jqjs/del", "/ershouche/jqjs/refresh"})
      action(path).changes().has("infoid", hisNotice());

    // PostSourceID tells the type of the device. A post on the urgent board has 21 for Android and 22 for iOS. All
    // other posts have 20 for Android and 21 for iOS, some with more digits behind it.
    Terms(world, "/ershouche/fastpost")
        .changes()
        .by("POST")
        .loggedIn()
        .has("Source", is("21"))
        .has("DispCateID", is("41891"))
        .has("DispLocalID", carCity())
        .has("Content", text(LONGEST_CONTENT))
        .has("UserID", himself())
        .has("Phone", like(R"((13|14|15|18)\d{9})"))
        .has("IsBiz", like("true|false"))
        .has("Pic", postPictures(MOST_PICTURES))
        .has("PostSourceID", oneOf({21, 22}))
        .has("jqjsleixing", kind())
        .has("name", text(LONGEST_NAME))
        .holds(wrongTrade);
  }
};

const World::Member<UrgentTerms> urgentTerms;

}  // namespace
}  // namespace localserver
