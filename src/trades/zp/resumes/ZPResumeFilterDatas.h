#pragma once

#include "model/UserInfo.h"
#include "services/recruiter/HireCalls.h"

namespace velmora {

// One of the choices that résumés are filtered by.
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

// The choices of each criterion, for the inbox and the search: the bean "zpResumeFilterDatas". A list is fetched until
// it has come with rows; his jobs and groups go with the recruiter.
class ZPResumeFilterDatas : public AbstractModel {
 public:
  std::shared_ptr<UserInfo> userInfo;

  ZPResumeFilterDatas();

  // He may have other jobs and groups by now.
  void forgetHis();
  // A list that is held is answered at once, and the first that comes goes to all who wait for it.
  void get(ResumeCriterion criterion, const Reply<ResumeOptions>& reply);
  // The same for the parts of a city or of a district, which the picker of a job's place lists too.
  void getLocal(int parentId, const Reply<ZPDistricts>& reply);

 private:
  QHash<int, ZPDistricts> localData;
  std::map<ResumeCriterion, ResumeOptions> held_;
  std::map<ResumeCriterion, std::vector<std::shared_ptr<Reply<ResumeOptions>>>> waiting_;
  HireCalls hire_;
  Subscription merchantGone_;
};

}  // namespace velmora
