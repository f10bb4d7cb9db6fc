#pragma once

#include "forms/dictionary/PostTypeManager.h"
#include "model/PublishData.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"

namespace velmora {

// Drafts go by their msgId.
namespace DraftEvent {
inline constexpr Event<> SHOW_DRAFT_LIST_VIEW{"showDraftListView"};
// The last saved first.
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

// The posts that the merchant has begun. Those of jobs share their table, and have a box of their own.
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
