/*
 * Finds résumés by place, age, experience and keyword, and lets a recruiter invite the people
 * found. A search turns the requested place into a city, decides whether that is the recruiter's
 * own, and walks through all résumés until one page is full. Each row is then completed with what
 * this recruiter already has: an invitation, the phone number, the list in which the résumé is
 * filed. Invitations are recorded in Resumes, so a later search shows them.
 */
#include <QtCore/QJsonArray>

#include "localserver/places/Places.h"
#include "localserver/zp/Companies.h"
#include "localserver/zp/ResumeSales.h"

namespace localserver {
namespace {

// Serves the search among all résumés, the positions that the search screen suggests, and invitations to the job
// seekers that were found.
class ResumeSearch {
 public:
  explicit ResumeSearch(World& world)
      : resumes_(world.get<Resumes>()),
        jobs_(world.get<Jobs>()),
        companies_(world.get<Companies>()),
        places_(world.get<Places>()) {
    HireService& hire = world.get<HireService>();
    hire.onCommand("searchlist", std::bind_front(&ResumeSearch::search, this));
    hire.onCommand("pushresume", std::bind_front(&ResumeSearch::invite, this));
    hire.onCommand("hotpositionlist", [](Person&, const Values&) {
      // The ids follow the order of the names, from 2101 for the first to 2109 for the ninth.
      // Inserting a name in the middle shifts the ids after it.
      QJsonArray rows;
      for (const char* name :
           {"服务员", "收银员", "厨师长", "店长", "传菜员", "面点师", "送餐员", "行政前台", "人事专员"})
        rows.append(QJsonObject{{"cateid", FIRST_POSITION + rows.size()}, {"catename", name}});
      return rows;
    });
  }

 private:
  using Values = HireService::Values;
  static constexpr int PAGE_SIZE = 30, FIRST_POSITION = 2101;
  // The numbers 0, 1 and 2 go to the client as "code", so the order must stay.
  enum InvitationCode { SENT, SENT_BEFORE, NEEDS_A_JOB };

  static bool fits(const Resume& resume, const Values& values) {
    // A filter that is missing or "0" lets everything pass; otherwise the band must be equal.
    const auto allows = [&](const char* key, int value) {
      return values.value(key, "0") == "0" || values.value(key).toInt() == value;
    };
    // Without a keyword this is empty, and contains() is true for an empty string, so the keyword
    // then excludes nobody.
    const QString keyword = values.value("keyword").trimmed();
    return !resume.closed && allows("age", resume.ageBand()) && allows("exper", resume.experience) &&
           (resume.wantedJob.contains(keyword) || resume.name.contains(keyword) || resume.evaluation.contains(keyword));
  }

  QJsonValue search(Person& recruiter, const Values& values) {
    const Locality* const place = places_.locality(values.value("localid", "1").toInt());
    if (!place) throw HireService::Refusal{"该城市暂未开通"};
    // A place without a parent is a city itself. For a district with parent 3 the city is 3.
    const int city = place->parent ? place->parent : place->id;
    // Résumés marked isAway appear only in searches outside the city of the recruiter's company,
    // and the others only within it.
    const bool isAway = city != companies_.cityOf(recruiter);
    const QList<Locality> districts = places_.partsOf(city);
    // Also protects the remainder below from a division by zero.
    if (districts.isEmpty()) return QJsonArray();
    // Page 1 skips 0 matches, page 2 skips 30.
    int toSkip = (values.value("p").toInt() - 1) * PAGE_SIZE;
    QJsonArray rows;
    for (const Resume& resume : resumes_.all()) {
      // A résumé stores only a number, which is mapped onto the districts of whichever city is
      // searched: 7 among 5 districts gives index 2.
      const Locality& district = districts[resume.district % districts.size()];
      const bool isThere = resume.isAway == isAway && (!place->parent || district.id == place->id);
      // toSkip is reached, and so counted down, only for résumés that pass both other tests.
      // Changing the order would make pages skip résumés that do not match.
      if (!isThere || !fits(resume, values) || toSkip-- > 0) continue;
      QJsonObject row = resumes_.row(recruiter, resume);
      row["business"] = district.name;
      resumes_.noteFound(recruiter, resume, district.name);
      row["isVelmoraPushed"] = resumes_.isInvited(recruiter, resume);
      if (resumes_.isKnown(recruiter, resume.id)) row["phone"] = resume.phone;
      if (const FiledResume* const filed = resumes_.filed(recruiter, resume.id)) row["type"] = filed->list;
      rows.append(row);
      if (rows.size() == PAGE_SIZE) break;
    }
    return rows;
  }

  QJsonValue invite(Person& recruiter, const Values& values) {
    const auto receipt = [](InvitationCode code, const QString& title, const QString& content) {
      return QJsonObject{{"code", code}, {"title", title}, {"content", content}};
    };
    const Resume& resume = resumeNamedIn(resumes_, values);
    // Must come before resumes_.invite, which records the invitation. Both failures are ordinary
    // answers with a code; only an unknown résumé is thrown as a refusal.
    if (jobs_.openOf(recruiter).isEmpty()) return receipt(NEEDS_A_JOB, "", "发布职位后才能邀请求职者，现在去发布？");
    if (!resumes_.invite(recruiter, resume)) return receipt(SENT_BEFORE, "", "您已邀请过该求职者");
    return receipt(SENT, "邀请成功", "求职者投递后，您会收到通知");
  }

  Resumes& resumes_;
  Jobs& jobs_;
  Companies& companies_;
  const Places& places_;
};

const World::Member<ResumeSearch> resumeSearch;

}  // namespace
}  // namespace localserver
