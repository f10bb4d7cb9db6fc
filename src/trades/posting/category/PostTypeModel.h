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
// Opens the form, or first the list of cities, for the selected category. Fails if the merchant cannot post in it.
inline constexpr Request<ChosenCategory> PUBLISH_IN{"publish_in_category", 30'000};
}  // namespace PostTypeEvent

// Reads the categories of posts. When the merchant has selected one, opens the form or, if the post's city is not known
// yet, the list of cities.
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
