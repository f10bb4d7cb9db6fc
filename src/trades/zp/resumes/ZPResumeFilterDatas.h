#pragma once

#include "model/UserInfo.h"
#include "services/recruiter/HireCalls.h"

namespace velmora {

// An option by which a list of résumés or jobs can be filtered.
struct ResumeOption {
  static constexpr char ANY[] = "不限";

  qint64 id = -1;
  QString label;

  bool operator==(const ResumeOption&) const = default;
};
using ResumeOptions = QList<ResumeOption>;

// A district of a city, or a business area of a district.
struct ZPDistrict : ResumeOption {
  double longitude = -1, latitude = -1;
};
using ZPDistricts = QList<ZPDistrict>;

enum class ResumeCriterion { JOB, EXPERIENCE, EDUCATION, AGE, GROUP };

// Loads the options of the résumé filters, such as ages and districts (bean "zpResumeFilterDatas"). Each list that is
// not empty is kept, but the recruiter's own jobs and groups only until the logout or forgetHis().
class ZPResumeFilterDatas : public AbstractModel {
 public:
  std::shared_ptr<UserInfo> userInfo;

  ZPResumeFilterDatas();

  // Forgets the recruiter's own jobs and groups, because they may have changed.
  void forgetHis();
  // Answers with the options for this criterion: at once if they are known, otherwise after a request. If several
  // callers are waiting for the same options, the first successful answer goes to all of them.
  void get(ResumeCriterion criterion, const Reply<ResumeOptions>& reply);
  // Answers with the districts of a city or the business areas of a district. Also used to pick a job's place.
  void getLocal(int parentId, const Reply<ZPDistricts>& reply);

 private:
  QHash<int, ZPDistricts> localData;
  std::map<ResumeCriterion, ResumeOptions> held_;
  std::map<ResumeCriterion, std::vector<std::shared_ptr<Reply<ResumeOptions>>>> waiting_;
  HireCalls hire_;
  Subscription merchantGone_;
};

}  // namespace velmora
