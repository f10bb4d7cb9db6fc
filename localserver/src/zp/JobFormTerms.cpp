#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "localserver/places/Places.h"
#include "localserver/zp/HireTerms.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls that the forms for a job send, for example to load choices or to publish
// the job.
class JobFormTerms {
 public:
  explicit JobFormTerms(World& world) {
    for (const char* list : {"getsalarylevels", "postedulist", "postwordexperlist", "getwelfare"})
      commandTerms(world, list, CommandCookie::NONE);
    commandTerms(world, "getjobtype", CommandCookie::NONE).has("cid", [](auto&, const QString& value) {
      const bool hasParts = std::ranges::count(JobCatalog::CATEGORIES, value.toInt(), &JobCatalog::Option::parent) > 0;
      return hasParts ? QString() : "no category with others below it";
    });
    commandTerms(world, "targetarea").has("cid", either(city(), district()));
    commandTerms(world, "matchjob", CommandCookie::NONE).has("inputbox", text(100, 0)).has("cityid", city());

    commandTerms(world, "canpublishjob")
        .has("uid", himself())
        .has("jobtypeid", is("574"))
        .has("isvip",
             [](const Asked& asked, const QString& value) { return is(isVipHere(asked) ? "1" : "0")(asked, value); })
        .may("check", is("0"));
    commandTerms(world, "getlastedinfo").has("uid", himself()).may("infoid", hisJob());

    Terms publishing = commandTerms(world, "publishjob");
    addForm(publishing)
        .changes()
        .has("circleid", smallestPlace)
        .has("welfarestring",
             [](const Asked& asked, const QString& value) {
               QStringList names;
               for (const QString& id : asked.call.value("welfareid").split('|', Qt::SkipEmptyParts))
                 names += JobCatalog::nameOf(JobCatalog::WELFARE, id.toInt());
               return is(names.join('|'))(asked, value);
             })
        .has("eduid", is("1"))
        .has("experienceid", is("1"))
        .has("personnumber", is("若干"));

    Terms editing = commandTerms(world, "modifyjob");
    addForm(editing)
        .changes()
        .has("infoid", hisJob())
        .has("circleid", either(smallestPlace, city()))
        .has("eduid", option(JobCatalog::EDUCATIONS))
        .has("experienceid", option(JobCatalog::EXPERIENCES))
        .has("personnumber", like(R"(若干|[1-9]\d{0,2})"))
        .has("lights", [](const Asked& asked,
                          const QString& value) { return is(lastRecord(asked)["lights"].toString())(asked, value); })
        .holds([](const Asked& asked) {
          const QJsonValue record = lastRecord(asked);
          const bool moved = record["address"] != asked.call.value("address") ||
                             record["displocalids"].toString().section(',', -1) != asked.call.value("circleid");
          return moved || record["addressid"] == asked.call.value("addressid") ? QString()
                                                                               : "not the id of its address";
        });

    commandTerms(world, "getcompanyjoblist").has("uid", himself()).has("type", like("[1-9]|other"));
    commandTerms(world, "batchpublishjob")
        .changes()
        .has("uid", himself())
        .has("PostSourceID", hisDevice)
        .has("source", hisMembership)
        .has("check", oneOf({OF_QUICK_FORM, OF_SHOP}))
        .has("jobs", proposals);
  }

 private:
  static constexpr int OF_QUICK_FORM = 0, OF_SHOP = 1;

  // Adds the fields that the form for a new job and the form to edit a job have in common.
  static Terms& addForm(Terms& terms) {
    static const QString HAN = R"(\x{4e00}-\x{9fa5})";
    return terms.has("uid", himself())
        .has("source", hisMembership)
        .has("PostSourceID", hisDevice)
        .has("jobname", like("(?![A-Za-z0-9]*$)[\\w" + HAN + "（）()+#]{2,12}"))
        .has("salaryid", option(JobCatalog::SALARIES))
        .has("welfareid", either(is(""), list("|", option(JobCatalog::WELFARE))))
        .has("address", like(".{8,50}"))
        .has("addressid", like(R"([1-9]\d*|)"))
        .has("longitude", either(is(""), longitude()))
        .has("latitude", either(is(""), latitude()))
        .has("jobtypeid",
             [](const Asked&, const QString& value) {
               const bool isPart = std::ranges::any_of(JobCatalog::CATEGORIES, [&](const JobCatalog::Option& one) {
                 return one.id == value.toInt() && one.parent != JobCatalog::ALL_CATEGORIES;
               });
               return isPart ? QString() : "no category that jobs stand in";
             })
        .has("jobcontent",
             [](const Asked& asked, QString value) { return text(2000, 0)(asked, value.remove("<br />")); })
        .has("companyname",
             [](const Asked& asked, const QString& value) {
               // The company's name depends on the job:
               // - An edited job keeps it.
               // - A new job has the name from the recruiter's last job, or from the company's profile.
               // - Without a profile, the recruiter may also type a name.
               const QJsonValue job = lastRecord(asked);
               if (job.isObject() && (asked.call.values.contains("infoid") || job["companyname"] == value))
                 return is(job["companyname"].toString())(asked, value);
               const QJsonObject profile = asked.merchant ? asked.merchant->recruiter : QJsonObject();
               return profile["createqy"] == 1 ? is(profile["companyname"].toString())(asked, value)
                                               : like("[\\w" + HAN + "]{2,30}")(asked, value);
             })
        .has("contact", like("[\\w\\s" + HAN + "]{2,6}"))
        .has("phone", phoneOfOffice())
        .holds(positionNear("circleid"));
  }

  // Accepts a business area, or a district without business areas.
  static QString smallestPlace(const Asked& asked, const QString& value) {
    const Places& places = asked.world.get<Places>();
    const Locality* const place = places.locality(value.toInt());
    return place && place->parent && places.partsOf(place->id).isEmpty() ? QString() : "no business area";
  }

  static bool isVipHere(const Asked& asked) {
    return asked.merchant && HireService::kindOf(*asked.merchant) == HireService::VIP;
  }
  static QString hisMembership(const Asked& asked, const QString& value) {
    return is(isVipHere(asked) ? "6" : "0")(asked, value);
  }
  // Accepts only the kind of device (21 for iOS, 20 for others) that the client named at its last login.
  static QString hisDevice(const Asked& asked, const QString& value) {
    const auto logins = asked.world.get<HireService>().toldTo(asked.call.uid, "getuserinfo2");
    return is(!logins.isEmpty() && logins.last().question.value("platformType") == "ios" ? "21" : "20")(asked, value);
  }
  // Returns the job's data that the client has received to fill in the form; null if it has received none.
  static QJsonValue lastRecord(const Asked& asked) {
    return toldByCommand(asked, "getlastedinfo", {{"infoid", asked.call.value("infoid")}}).value(0);
  }

  // Accepts a list of ready-made jobs that the server has offered to the recruiter. The recruiter may have changed
  // them, except their ids and titles.
  static QString proposals(const Asked& asked, const QString& value) {
    QList<QJsonValue> offered = toldByCommand(asked, "getcompanyjoblist");
    if (asked.call.value("check").toInt() == OF_QUICK_FORM) {
      offered.clear();
      for (const QJsonValue& permission : toldByCommand(asked, "canpublishjob"))
        for (const QJsonValue& job : permission["jobdatas"].toArray()) offered += job;
    }
    const QJsonArray chosen = QJsonDocument::fromJson(value.toUtf8()).array();
    if (chosen.isEmpty()) return "no list of jobs";
    QStringList ids;
    for (const QJsonValue& job : chosen) {
      const auto isIt = [&](const QJsonValue& one) {
        return std::ranges::all_of(std::initializer_list{"jobid", "jobtitle"}, [&](const char* key) {
          const QString value = job[key].toString();
          return one[key].toVariant().toString() == value || asked.world.calls.untruths.has(value);
        });
      };
      if (job.toObject().keys() != QStringList{"jobid", "jobinfo", "jobtitle", "salid"}) return "not the keys of a job";
      if (std::ranges::none_of(offered, isIt)) return "a job that was not proposed";
      const QString salary = job["salid"].toString(), wrong = option(JobCatalog::SALARIES)(asked, salary);
      if (!wrong.isEmpty() && !asked.world.calls.untruths.has(salary)) return "salid is " + wrong;
      ids += job["jobid"].toString();
    }
    return ids.removeDuplicates() ? "a job that comes twice" : QString();
  }
};

const World::Member<JobFormTerms> jobFormTerms;

}  // namespace
}  // namespace localserver
