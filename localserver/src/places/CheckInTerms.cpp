#include "localserver/people/People.h"
#include "localserver/places/MapPositions.h"
#include "localserver/places/Places.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

struct CheckInTerms {
  explicit CheckInTerms(World& world) {
    for (const char* question : {"sign.get_state", "sign.get_last_vilage"}) Terms(world, question);
    Terms(world, "sign.get_near_vilage").has("latitude", mapLatitude()).has("longitude", mapLongitude());
    Terms(world, "sign.get_vilage_rank").has("vilage_id", community());
    Terms(world, "sign.get_history").inPages("pagenum").has("pagesize", integer(1, 50));

    // A client that does not know its position sends 0 for both latitude and longitude.
    const Judge nowhere = is("0");
    Terms(world, "sign.sign_in")
        .changes()
        .has("vilage_id", community())
        // A client that does not know the merchant's real name sends the account.
        .has("name", either(hisOwn(nameOf), hisOwn(accountOf)))
        .has("company", either(hisOwn(companyOf), ofNobody))
        .has("cate_id", hisOwn(categoryOf))
        .has("latitude", either(nowhere, mapLatitude()))
        .has("longitude", either(nowhere, mapLongitude()))
        .holds([](const Asked& asked) {
          const bool isNowhere = asked.call.value("latitude") == "0";
          return isNowhere == (asked.call.value("longitude") == "0") ? "" : "half a position";
        });
  }

 private:
  static Judge community() {
    return [](const Asked& asked, const QString& value) {
      return asked.world.get<Places>().community(value.toUInt()) ? "" : "no community";
    };
  }

  static Judge hisOwn(QString (*own)(const Person&)) {
    return [own](const Asked& asked, const QString& value) {
      return asked.merchant && value == own(*asked.merchant) ? "" : "not his";
    };
  }

  static QString nameOf(const Person& broker) {
    return broker.profile.value(velmora::proto::user::USER_FIELD_REAL_NAME);
  }

  static QString accountOf(const Person& broker) { return broker.account; }

  static QString companyOf(const Person& broker) {
    const QString company = QString::fromStdString(broker.membership.company());
    if (!company.isEmpty()) return company;
    return broker.membership.vip_infos().empty() ? "个人" : "独立经纪人";
  }

  // Accepts the texts that clients send for a broker without a company, but only if the client may not know the
  // broker's company: in some tests, the server sends false data.
  static QString ofNobody(const Asked& asked, const QString& value) {
    const bool isMisled = asked.world.calls.untruths.mayExplain(asked.call);
    return isMisled && (value == "个人" || value == "独立经纪人") ? "" : "not his";
  }

  // Returns the category of the broker's membership; 0 if there is none, or several.
  static QString categoryOf(const Person& broker) {
    QSet<quint32> categories;
    for (const auto& membership : broker.membership.vip_infos())
      for (const auto& covered : membership.cate_infos()) categories.insert(covered.cate_id());
    return QString::number(categories.size() == 1 ? *categories.begin() : 0);
  }
};

const World::Member<CheckInTerms> checkInTerms;

}  // namespace
}  // namespace localserver
