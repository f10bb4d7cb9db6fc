#pragma once

#include "model/PullDropListDataItem.h"
#include "screens/Page.h"
#include "services/calls/LineCalls.h"
#include "services/membership/VipUserInfoManager.h"

namespace velmora {

// One of the merchant's posts, to be offered in a text message.
struct CRMHouseListVO : PullDropListDataItem {
  QString id;  // the post's link as the server returned it, since the server sends no id
  QString title;
  QString url;  // the link for the text message: the same as `id` until the server has returned a short link
};

namespace CRMCustomerEvents {
inline constexpr PageRequest<CRMHouseListVO> GET_MORE_HOURSE{"get_more_house"};
// Replaces the post's url by a short link, if the server returns one.
inline constexpr Request<std::shared_ptr<CRMHouseListVO>> GET_SMSCONTENT_SHORTURL{"get_smscontent_shorturl", 5000};
}  // namespace CRMCustomerEvents

// Fetches the merchant's posts, and their short links.
class CRMHouseResourceListModel : public AbstractLogicModel {
 public:
  static constexpr int POSTS_TO_A_PAGE = 35;

  CRMHouseResourceListModel();

  std::shared_ptr<VipUserInfoManager> vipUserInfoManager;

 private:
  void fetchPage(const PageQuery<>& query, const Reply<Page<CRMHouseListVO>>& answer);
  void shorten(const std::shared_ptr<CRMHouseListVO>& post, const Reply<Nothing>& answer);

  LineCalls line_;
};

}  // namespace velmora
