#pragma once

#include <QtCore/QString>
#include <memory>

#include "model/PullDropListDataItem.h"

namespace velmora {

class Json;
struct ZPResumeVo;

// A job seeker whom the site recommends.
struct ZPTalentSelectionVo : PullDropListDataItem {
  QString id;  // the job seeker's uid
  QString name, sex;
  int age = 0;
  QString educational, position;
  QString distance;  // distance from the company, in metres
  bool isresume = false;
  QString applyjob, focusjob;  // the job wanted: applyjob if there is a résumé, focusjob if not
  qint64 resumeid = -1;
  QString resumeurl;
  bool ispush = true;  // whether the job seeker can still be invited
  qint64 sortid = 0;
  bool selected = true;  // whether the next invitation includes the job seeker

  static std::shared_ptr<ZPTalentSelectionVo> parse(const Json& item);
  // Converts this record to a résumé, as far as it has the data. The résumé has no delivery id, because the recruiter
  // has not received it.
  std::shared_ptr<ZPResumeVo> TalentSelectionVoToResumeVo() const;
};

using ZPTalentPtr = std::shared_ptr<ZPTalentSelectionVo>;
using Talents = std::vector<ZPTalentPtr>;

}  // namespace velmora
