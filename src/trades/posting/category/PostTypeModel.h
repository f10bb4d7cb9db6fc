#pragma once

#include "forms/dictionary/PostTypeManager.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"

namespace velmora {

struct ChosenCategory {
  QString listKey, id;

  bool operator==(const ChosenCategory&) const = default;
};

namespace PostTypeEvent {
inline constexpr ReadRequest<QString, PublicationTypes> GET_CATEGORIES{"get_post_categories", 30'000};
// Opens what comes next, or fails with the reason why nothing does.
inline constexpr Request<ChosenCategory> PUBLISH_IN{"publish_in_category", 30'000};
}  // namespace PostTypeEvent

// The categories, and where each leads: to the form in the city of a membership that covers it, else to the cities.
class PostTypeModel : public AbstractLogicModel {
 public:
  PostTypeModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<PostTypeManager> publicCateGoryManager;

 private:
  Outcome<Nothing> showPublicationView(const QString& listKey, const std::shared_ptr<PublicationTypeData>& category);
};

}  // namespace velmora
