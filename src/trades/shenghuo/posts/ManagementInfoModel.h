#pragma once

#include "model/PullDropListDataItem.h"
#include "mvc/BeanBase.h"
#include "screens/Page.h"
#include "services/calls/RelayCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

// One of the shop's posts, as the list shows it.
struct InfoManagerVO : PullDropListDataItem {
  QString id, title;
  int browse = 0;  // visits yesterday
  qint64 posttime = 0;
  QString posturl, catename;
  bool isvip = false;
  bool isShowMenu = false;  // whether its row shows the buttons for the post
};
using ShopPostPtr = std::shared_ptr<InfoManagerVO>;

namespace ManagementEvent {
inline constexpr PageRequest<InfoManagerVO> GET_MANAGEMENT_NEW_INFO{"get_management_new_info"};
inline constexpr PageRequest<InfoManagerVO> GET_MANAGEMENT_LIST_INFO{"get_management_list_info"};
// A post that is refreshed or deleted. Compared by its id, because the list may have been loaded again meanwhile.
struct Chosen {
  ShopPostPtr post;
  bool operator==(const Chosen& other) const { return post->id == other.post->id; }
};
// Refreshing and deleting return the site's message about the result, which may be empty.
inline constexpr Change<Chosen, QString> REFRESH_MANAGEMENT_INFO{"reflash_management_info", "刷新"};
inline constexpr Change<Chosen, QString> DELETE_MANAGEMENT_INFO{"delete_management_info", "删除"};
inline constexpr Request<ShopPostPtr> SHARE_MANAGEMENT_INFO{"share_management_info"};
}  // namespace ManagementEvent

namespace SHEvent {
inline constexpr Event<ShopPostPtr> SHOW_MANAGEMENT_DETAIL_VIEW{"show_management_detail_view"};
}

// Reads the shop's posts from the site, and refreshes, deletes or shares one.
class ManagementInfoModel : public AbstractLogicModel {
 public:
  ManagementInfoModel();

 private:
  void getPostList(const PageQuery<>& page, const Answer<Page<InfoManagerVO>>& answer);
  static void share(const ShopPostPtr& post);

  RelayCalls line_;
};

}  // namespace velmora
