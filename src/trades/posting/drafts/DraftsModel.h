#pragma once

#include "forms/dictionary/PostTypeManager.h"
#include "model/PublishData.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"

namespace velmora {

// Requests about the stored drafts. Those that carry a QString identify the draft by its msgId.
namespace DraftEvent {
inline constexpr Event<> SHOW_DRAFT_LIST_VIEW{"showDraftListView"};
// Returns the drafts, the last saved one first.
inline constexpr ReadRequest<Nothing, std::vector<PublishData>> GET_DRAFTS{"get_drafts"};
inline constexpr Request<QString> DELETE_DRAFT{"delete_draft"};
// The draft as it is stored now, with the category that its form needs.
struct Opening {
  QString listKey;
  std::shared_ptr<PublicationTypeData> category;
  std::shared_ptr<PublishData> draft;
};
inline constexpr Request<QString, Opening> GET_DRAFT{"get_draft", 30'000};
}  // namespace DraftEvent

// Reads and deletes the drafts of posts for houses and used cars. Other drafts, such as those of job posts, are shown
// only by their own forms.
class DraftsModel : public AbstractLogicModel {
 public:
  DraftsModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<PostTypeManager> publicCateGoryManager;

  void reportOpening();

 private:
  std::vector<PublishData> drafts();
  void getDraft(const QString& msgId, const Answer<DraftEvent::Opening>& answer);
};

}  // namespace velmora
