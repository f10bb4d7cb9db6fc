#include "localserver/zp/Companies.h"
#include "localserver/zp/HireTerms.h"

namespace localserver {
namespace {

// The company of a recruiter. Its profile saves nearly all of it, and the shop that he opens with a few fields.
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
        // Of the shop.
        .may("entname", like(R"([\w\x{4e00}-\x{9fa5}]{2,50})"))
        .may("phone", phoneOfOffice())
        // Of the profile.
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
          // Who never saw the profile must not blank what it holds.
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
