#pragma once

#include "mvc/BeanBase.h"

namespace velmora {

namespace ZPUserType {
enum : int { NotZPUser = -1, ZPUserNormal = 0, ZPUserVIP = 1 };
}

namespace ZPUserJobType {
enum : int { PARTTIME_JOB = 0, FULLTIME_JOB = 1 };
}

// The recruiter's profile. It is loaded at the end of a recruiter's login; until then userType is NotZPUser.
class ZPUserInfo : public AbstractModel {
 public:
  static constexpr char DEFAULT_LOGO[] = "resource3_0/zp/companyLogo.jpg";

  int userType = ZPUserType::NotZPUser;
  int jobType = ZPUserJobType::FULLTIME_JOB;  // the kind of job that the recruiter mostly offers
  QString phone;
  QString contact;
  int createqy = 0;               // 1 if the recruiter has a company profile
  int createdJob = 0;             // 1 if the recruiter had published a job before this login
  int zpPhoneListenerSwitch = 0;  // 1: after a call, the caller's résumé is looked up

  bool isVip() const { return userType == ZPUserType::ZPUserVIP; }
  // companyName() is the whole name, for forms and records; shownCompanyName() is cut to fit the screens.
  const QString& companyName() const { return company_; }
  QString shownCompanyName() const {
    if (company_.size() <= 14) return company_;
    return company_.left(company_[13].isHighSurrogate() ? 13 : 14) + "...";
  }
  void setCompanyName(const QString& name) { company_ = name; }
  QString imageUrl() const { return logo_.isEmpty() ? DEFAULT_LOGO : logo_; }
  void setImageUrl(const QString& url) { logo_ = url; }

 private:
  QString company_;
  QString logo_;
};

}  // namespace velmora
