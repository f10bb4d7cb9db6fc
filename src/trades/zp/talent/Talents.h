#pragma once

#include "mvc/Request.h"
#include "zp/ZPTalentSelectionVo.h"

namespace velmora {

// Whom an invitation goes to. It is the same one if it goes to the same people, whichever list they were taken from.
struct Invitees {
  Talents talents;

  QStringList uids() const;
  // The same for the same people in any order.
  QString key() const;
  bool operator==(const Invitees& other) const { return key() == other.key(); }
};

namespace ZPEvent {
// These job seekers, or else those near the company.
inline constexpr Event<std::optional<Talents>> SHOW_TALENTSELECTION_LIST_VIEW{"show_talentselection_list_view"};
// Who has been invited just now: from the list, after one job was published, and after several were. Without anybody
// the first shows all who are recommended.
inline constexpr Event<std::optional<Talents>> SHOW_FEEDBACK_LIST_VIEW{"show_feedback_list_view"};
inline constexpr Event<Talents> SHOW_FEEDBACK_LIST_VIEW_PUBLISH{"show_feedback_list_view_publish"};
inline constexpr Event<Talents> SHOW_FEEDBACK_LIST_VIEW_PUBLISH_BATCH{"show_feedback_list_view_publish_batch"};
}  // namespace ZPEvent

namespace ZPTalentSelectionListEvent {
inline constexpr char MODEL[] = "zpTalentSelectionModel", CONTROLLER[] = "zpTalentSelectionListController";
inline constexpr char NETWORK_TROUBLE[] = "网络有问题，请稍后重试";

// For the whole company.
inline constexpr ReadRequest<Nothing, Talents> GET_TALENTSELECTION_DATA{
    "zptalentselectionlistevent_get_talentselection_data"};
// For jobs that have just been published, to invite them: their ids, joined by ",".
inline constexpr Request<QString, Talents> FIND_TALENTS{"find_talents"};
// Invites them. Their records are marked, and INVITED follows. Answers their new places in the list.
using Places = QHash<QString, qint64>;  // by uid
inline constexpr Change<Invitees, Places> PUSH_TALENTSELECTION_DATA{
    "zptalentselectionlistevent_push_talentselection_data", "邀请"};
inline constexpr Event<> INVITED{"zptalentselectionlistevent_invited"};
inline constexpr Request<ZPTalentPtr> SHOW_CHAT_VIEW{"zptalentselectionlistevent_show_chat_view"};
// Whether the recruiter has yet to see the list's guide; and that he has.
inline constexpr ReadRequest<Nothing, bool> SHOW_TALENTSELECTION_LAYER{
    "zptalentselectionlistevent_show_talentselection_layer"};
inline constexpr Request<> SET_LAYER_SHOWED{"zptalentselectionlistevent_set_layer_showed"};
}  // namespace ZPTalentSelectionListEvent

}  // namespace velmora
