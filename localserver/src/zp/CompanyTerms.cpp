#include "localserver/zp/Companies.h"
#include "localserver/zp/HireTerms.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls for a recruiter's company. Two forms save the company with "setcominfo".
// The company's profile sends nearly all fields. The form for shops, which proposes ready-made jobs, sends only a few.
class CompanyTerms {
 public:
  explicit CompanyTerms(World& world) {
    commandTerms(world, "getcompanyinfo").has("uid", himself());
    for (const char* list : {"getcompanyindustry", "getnob", "getcompanysize"}) commandTerms(world, list);

    commandTerms(world, "setcominfo")
        .changes()
        .has("uid", himself())
        .may("typeid", like("-1|[1-9]|other"))
        .has("address", text(50, 0))
        .has("longitude", either(is(""), longitude()))
        .has("latitude", either(is(""), latitude()))
        .has("localid", district())
        .has("sqid", businessArea())
        .holds(positionNear("sqid"))
        .holds([&places = world.get<Places>()](const Asked& asked) {
          const Locality* const area = places.locality(asked.call.value("sqid").toInt());
          const Locality* const district = area ? places.locality(area->parent) : nullptr;
          const QString city = asked.call.value("cityid");
          const bool fits = district && asked.call.value("localid").toInt() == district->id &&
                            (city.isNull() || city.toInt() == district->parent);
          return fits ? QString() : "the district or the city of another business area";
        })
        // The form for a shop sends the next two fields.
        .may("entname", like(R"([\w\x{4e00}-\x{9fa5}]{2,50})"))
        .may("phone", phoneOfOffice())
        // The form for a company's profile sends the following fields.
        .may("entTrade", either(is(""), list(",", among(Companies::TRADES))))
        .may("entType", among(Companies::NATURES))
        .may("sizeid", among(Companies::SIZES))
        .may("welfareid", either(is(""), list("|", option(JobCatalog::WELFARE))))
        .may("identical", oneOf({0, 1}))
        .may("summary", text(LONGEST_SUMMARY, 0))
        .may("cityid", city())
        .holds([](const Asked& asked) {
          const QStringList ofShop{"entname", "phone"}, ofProfile{"entTrade", "identical", "summary", "cityid"};
          const auto isThere = [&](const QString& key) { return asked.call.values.contains(key); };
          const bool isShop = isThere("entname"),
                     isChosen = isThere("entType") || isThere("sizeid") || isThere("welfareid");
          // A client that has not received the profile may leave out fields. If it sent them empty, the stored values
          // would be deleted.
          const bool hasSeenIt = !toldByCommand(asked, "getcompanyinfo").isEmpty();
          const bool isWhole = isShop ? std::ranges::all_of(ofShop, isThere) && isThere("typeid") && !isChosen &&
                                            std::ranges::none_of(ofProfile, isThere)
                                      : (!hasSeenIt || std::ranges::all_of(ofProfile, isThere)) && !isThere("phone");
          return isWhole ? QString() : "neither the fields of a shop nor those of a profile";
        });
  }

 private:
  static constexpr int LONGEST_SUMMARY = 2000;

  static Judge among(const CompanyOptions& options) {
    return [&options](auto&, const QString& value) {
      return options.has(value.toInt()) ? QString() : "none of the options";
    };
  }
};

const World::Member<CompanyTerms> companyTerms;

}  // namespace
}  // namespace localserver
