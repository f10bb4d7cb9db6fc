#pragma once

#include "model/ZPUserInfo.h"
#include "zp/cities/Cities.h"
#include "zp/search/ResumeSearch.h"

namespace velmora {

// Searches the site's résumés, and remembers the recruiter's last search for the next time the screen opens.
class ZPResumeSearchModel : public AbstractLogicModel {
 public:
  ZPResumeSearchModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPResumeFilterDatas> filterDatas;

  void reportCityFilter(ZPCityListFromViewType opener);
  void cityChangeHandler(const DispLocal& city, ZPCityListFromViewType opener);

 private:
  void searchResume(const PageQuery<ZPSearchDataVo>& page, const Reply<Page<ZPResumeVo>>& reply);
  void getOptions(SearchFilter filter, const Reply<ResumeOptions>& reply);
  void getHotPositions(const Reply<QStringList>& reply);

  LastResumeSearch last_;
  QStringList hotPositions;
  HireCalls hire_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    last_ = {};
    hotPositions.clear();
  });
};

}  // namespace velmora
