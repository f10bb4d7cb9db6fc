#pragma once

#include "mvc/Request.h"
#include "zp/ZPTalentSelectionVo.h"

namespace velmora {

// The job seekers whom an invitation goes to. Equal if they are the same people, whatever list they are from.
struct Invitees {
  Talents talents;

  QStringList uids() const;
  // Returns the same text for the same people in any order.
  QString key() const;
  bool operator==(const Invitees& other) const { return key() == other.key(); }
};

namespace ZPEvent {
// Opens the list of recommended job seekers, unless it is open already. Carries the job seekers to show; nullopt shows
// those near the company.
inline constexpr Event<std::optional<Talents>> SHOW_TALENTSELECTION_LIST_VIEW{"show_talentselection_list_view"};
// Open the screen that shows which job seekers were invited, unless it is open already:
// - SHOW_FEEDBACK_LIST_VIEW after an invitation from the list of recommended job seekers. Carries those who were just
//   invited. nullopt shows all who are recommended, and marks the invited ones.
// - SHOW_FEEDBACK_LIST_VIEW_PUBLISH after one job was published.
// - SHOW_FEEDBACK_LIST_VIEW_PUBLISH_BATCH after several jobs were published.
inline constexpr Event<std::optional<Talents>> SHOW_FEEDBACK_LIST_VIEW{"show_feedback_list_view"};
inline constexpr Event<Talents> SHOW_FEEDBACK_LIST_VIEW_PUBLISH{"show_feedback_list_view_publish"};
inline constexpr Event<Talents> SHOW_FEEDBACK_LIST_VIEW_PUBLISH_BATCH{"show_feedback_list_view_publish_batch"};
}  // namespace ZPEvent

namespace ZPTalentSelectionListEvent {
inline constexpr char MODEL[] = "zpTalentSelectionModel", CONTROLLER[] = "zpTalentSelectionListController";
inline constexpr char NETWORK_TROUBLE[] = "网络有问题，请稍后重试";

// Answers with the job seekers who are recommended for the whole company.
inline constexpr ReadRequest<Nothing, Talents> GET_TALENTSELECTION_DATA{
    "zptalentselectionlistevent_get_talentselection_data"};
// Finds job seekers to invite for jobs that were just published. The request carries the jobs' ids, joined by ",". The
// answer contains the job seekers.
inline constexpr Request<QString, Talents> FIND_TALENTS{"find_talents"};
// PUSH_TALENTSELECTION_DATA invites job seekers. After a success, their records are marked as invited, and INVITED is
// sent. The answer contains the sort keys for their new places in the list.
using Places = QHash<QString, qint64>;  // sort keys by uid
inline constexpr Change<Invitees, Places> PUSH_TALENTSELECTION_DATA{
    "zptalentselectionlistevent_push_talentselection_data", "邀请"};
inline constexpr Event<> INVITED{"zptalentselectionlistevent_invited"};
inline constexpr Request<ZPTalentPtr> SHOW_CHAT_VIEW{"zptalentselectionlistevent_show_chat_view"};
// The first answers whether the list's guide still has to be shown, the second stores that it was shown.
inline constexpr ReadRequest<Nothing, bool> SHOW_TALENTSELECTION_LAYER{
    "zptalentselectionlistevent_show_talentselection_layer"};
inline constexpr Request<> SET_LAYER_SHOWED{"zptalentselectionlistevent_set_layer_showed"};
}  // namespace ZPTalentSelectionListEvent

}  // namespace velmora
