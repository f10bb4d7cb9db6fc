/*
 * Declares which requests about résumés are valid, in three groups: the recruiter's own lists, the
 * search, and the sale of phone numbers. Plain fields get ready-made rules. Rules that depend on
 * other fields, on stored résumés or on earlier answers are lambdas, which return an empty string
 * if the value is right and otherwise the complaint. They mirror what ResumeLists, ResumeSearch
 * and ResumeSales accept, so a change there usually needs one here.
 */
#include <QtCore/QJsonArray>

#include "localserver/zp/HireTerms.h"
#include "localserver/zp/Resumes.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls for the résumés that a recruiter has, finds and buys.
class ResumeTerms {
 public:
  explicit ResumeTerms(World& world) {
    addLists(world);
    addSearch(world);
    addSales(world);
    Terms(world, "/zhaopin/resume").has("rid", anyResume());
    Terms(world, "/zhaopin/transimit/getphonenumber").loggedIn().inPages("p");
  }

 private:
  // The "type" for résumés that are in any group, whichever list holds them; the other types are
  // the values of FiledResume's lists.
  static constexpr int GROUPED = 0;

  static void addLists(World& world) {
    for (const char* choices : {"agelist", "wordexperlist", "edulist"}) commandTerms(world, choices);
    for (const char* choices : {"deliverpositions", "loadgroup"}) commandTerms(world, choices).has("uid", himself());
    // "pid" may be 0 because "deliverpositions" starts with a row for all jobs that has this id,
    // and ResumeLists takes 0 as no filter.
    commandTerms(world, "resumelist")
        .has("uid", himself())
        .has("ps", is("30"))
        .has("type", integer(GROUPED, FiledResume::RECEIVED))
        .inPages("p")
        .may("gid", placeIn(Resumes::GROUPS))
        .may("pid", either(is("0"), hisJob()))
        .may("age", placeIn(Resumes::AGES))
        .may("exper", placeIn(Resumes::EXPERIENCES))
        .may("edu", placeIn(Resumes::EDUCATIONS))
        .holds([](const Asked& asked) {
          // Ties the optional fields to the list. Type 0 needs "gid" and the others must not have
          // it; the four filters go with RECEIVED alone. So type 2 with an age passes, but type 1
          // with an age does not. A filter counts as soon as it is present, even with the value 0.
          const int list = asked.call.value("type").toInt();
          if ((list == GROUPED) != asked.call.values.contains("gid")) return "the group goes with the grouped ones";
          const auto isThere = [&](const char* filter) { return asked.call.values.contains(filter); };
          const bool isFiltered = std::ranges::any_of(std::initializer_list{"pid", "age", "exper", "edu"}, isThere);
          return isFiltered && list != FiledResume::RECEIVED ? "only those that he received are filtered" : "";
        });
    commandTerms(world, "resumeread").has("uid", himself()).has("rid", [](const Asked& asked, const QString& value) {
      Resumes& resumes = asked.world.get<Resumes>();
      const auto isIt = [&](const auto& one) { return one["id"].toInteger() == value.toLongLong(); };
      // The merchant is tested first because he may be absent, and filedBy needs him. "rid" is
      // compared with the id of the filed copy here, not with that of the résumé.
      const bool isFiled =
          asked.merchant && std::ranges::count(resumes.filedBy(*asked.merchant), value.toLongLong(), &FiledResume::id);
      // Also accept the id of a card in the message stream. A job seeker who has only looked at the recruiter's phone
      // number has such a card, but no résumé in the lists.
      return isFiled || std::ranges::any_of(toldByCommand(asked, "messageresumelist"), isIt) ? QString()
                                                                                             : "no delivery to him";
    });
  }

  static void addSearch(World& world) {
    commandTerms(world, "hotpositionlist");
    // Age and experience start at 1, since position 0 would mean no filter and the field is then
    // left out. A list of 6 names allows 1 to 5.
    commandTerms(world, "searchlist")
        .has("uid", himself())
        .inPages("p")
        .has("localid", either(city(), district()))
        .may("age", integer(1, Resumes::AGES.size() - 1))
        .may("exper", integer(1, Resumes::EXPERIENCES.size() - 1))
        .may("keyword", text(1000));
    commandTerms(world, "pushresume")
        .changes()
        .has("uid", himself())
        .has("rid", anyResume())
        .has("ruid", [](const Asked& asked, const QString& value) {
          // An unknown "rid" passes here, because the rule for "rid" judges it; this one only
          // compares the writer.
          const Resume* const resume = asked.world.get<Resumes>().find(asked.call.value("rid").toLongLong());
          return !resume || value.toULongLong() == resume->uid ? QString() : "not who wrote that résumé";
        });
  }

  static void addSales(World& world) {
    commandTerms(world, "getremains").has("uid", himself());
    commandTerms(world, "cangetphone").has("rid", anyResume());
    commandTerms(world, "downloadconfirm1").has("rid", anyResume()).has("zpusertype", hisKind());
    commandTerms(world, "downloadresume")
        .changes()
        .has("rid", anyResume())
        .has("zpusertype", hisKind())
        .has("downType", [](const Asked& asked, const QString& value) {
          // Looks for the answer that "downloadconfirm1" gave for the same résumé. If there was
          // none, the value is empty, has no "canDown" and fails the next test.
          const QJsonValue offer =
              toldByCommand(asked, "downloadconfirm1", {{"rid", asked.call.value("rid")}}).value(0);
          if (offer["canDown"] != "true") return QString("he was not told that he can have it");
          // The offer holds a number but the request holds text, hence the way through QVariant:
          // toString() of a QJsonValue gives an empty string for a number.
          return is(offer["downType"].toVariant().toString())(asked, value);
        });
    // ResumeSales::buy refuses an initnum that is not in POINT_PACKAGES, so the numbers here have
    // to change together with that table.
    commandTerms(world, "buyresumepackage")
        .changes()
        .has("uid", himself())
        // Any package is accepted, because the merchant may buy it long after it was offered.
        .has("initnum", oneOf({1020, 1038, 1100}));
    commandTerms(world, "delresume")
        .changes()
        .has("rid", anyResume())
        .has("type", [isList = integer(0, FiledResume::RECEIVED)](const Asked& asked, const QString& value) {
          if (!asked.merchant) return QString("nobody's");
          // Comes before the bit test below, which relies on a value from 0 to 2.
          if (const QString wrong = isList(asked, value); !wrong.isEmpty()) return wrong;
          int lists = 0;  // bits: 1 for DOWNLOADED, 2 for RECEIVED
          // Collects all lists that hold the résumé. In both lists it gives 3, so 1 and 2 are both
          // right; in RECEIVED alone it gives 2, and 2 & 1 is 0, so type 1 is wrong.
          for (const FiledResume& one : asked.world.get<Resumes>().filedBy(*asked.merchant))
            if (one.resume->id == asked.call.value("rid").toLongLong()) lists |= one.list;
          // If the résumé is in no list, the recruiter has deleted it already. Then the call may name any list.
          const bool isThere = lists == 0 || value == "0" || lists & value.toInt();
          return isThere ? QString() : "not the list in which it stands";
        });
  }
};

const World::Member<ResumeTerms> resumeTerms;

}  // namespace
}  // namespace localserver
