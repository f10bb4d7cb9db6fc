#include "localserver/car/CarStock.h"
#include "localserver/car/CarTerms.h"
#include "localserver/web/WebSessions.h"

namespace localserver {
namespace {

constexpr int LOOKED_THROUGH = 200, PAGE_SIZE = 20, MOST_ROWS = 100 * PAGE_SIZE;
const QString REFRESHED = "2", PROMOTED = "4", PUSH = "2";

Judge passportCookie() {
  return [](const Asked& asked, const QString& value) {
    const bool isHis = asked.world.get<WebSessions>().hasCookie(QByteArray::number(asked.call.uid), value.toUtf8());
    return isHis ? QString() : QString("not his cookie");
  };
}

// The allowed fields and values of the calls to the "ershouche" service, for a car dealer's lists of posts.
struct CarPostTerms {
  explicit CarPostTerms(World& world) {
    Terms(world, "ershouche.get_post_count")
        .has("qrn_type", carMembership())
        .each("post_type", oneOf({1, 2, 3, 4}))
        .has("cookie", passportCookie())
        .holds([](const Asked& asked) {
          const QStringList kinds = asked.call.values.values("post_type");
          return QSet(kinds.begin(), kinds.end()).size() == 4 ? QString() : QString("not each list once");
        });

    // To show more of a list, the client reads it again from the top, each time with 20 rows more.
    const auto shown = std::make_shared<std::map<std::pair<quint64, QString>, int>>();
    Terms(world, "ershouche.get_post_list")
        .has("post_type", oneOf({1, 2, 3, 4}))
        .has("qrn_type", carMembership())
        .has("pagenum", is("1"))
        .has("pagesize", integer(PAGE_SIZE, MOST_ROWS))
        .may("cookie", passportCookie())
        .holds([shown](const Asked& asked) {
          const QString kind = asked.call.value("post_type");
          const int size = asked.call.value("pagesize").toInt();
          // If a change got no answer, a client may read 200 rows at once, to see whether the change has succeeded.
          if (size == LOOKED_THROUGH) return QString();
          int& last = (*shown)[{asked.call.uid, kind}];
          if (size % PAGE_SIZE != 0 || size > last + PAGE_SIZE)
            return QString("%1 rows follow on %2").arg(size).arg(last);
          last = size;
          const bool needsCookie = kind == REFRESHED || kind == PROMOTED;
          return needsCookie == asked.call.values.contains("cookie") ? QString()
                                                                     : QString("the cookie for list " + kind);
        });

    Terms(world, "ershouche.post_operator")
        .changes()
        .has("post_id", hisCar())
        .has("qrn_type", carMembership())
        .has("op_type", oneOf({1, 2, 3}))
        .has("push_days", oneOf({0, 1, 2, 3, 5, 7}))
        .may("cookie", passportCookie())
        .holds([](const Asked& asked) {
          const bool isPush = asked.call.value("op_type") == PUSH;
          return isPush == (asked.call.value("push_days") != "0") ? QString() : QString("days for another deed");
        });
  }
};

const World::Member<CarPostTerms> carPostTerms;

}  // namespace
}  // namespace localserver
