#pragma once

#include "model/ZPResumeVo.h"
#include "mvc/Event.h"
#include "zp/stream/ZPNewsManager.h"

namespace velmora {

// What the recruiter's other screens ask of his message stream. The counters and the free résumés stand in
// ZPNewsManager.h.

// Opens a chat with a job seeker, who becomes a contact among the strangers if he is none.
struct ZPChatVO {
  QString uid;  // without one nothing happens
  QString job;  // that he is interested in; empty keeps what the contact has
  bool isInvited = false;

  // The job as it is kept in a contact's business data, and read from there.
  QString resumeData() const { return "zhaopin{;}" + job; }
  static std::optional<QString> jobOf(const QString& businessData) {
    const QStringList pieces = businessData.split("{;}");
    return pieces.size() == 2 && pieces[0] == "zhaopin" ? std::optional(pieces[1]) : std::nullopt;
  }

  bool operator==(const ZPChatVO&) const = default;
};

namespace ZPMessageEvent {
inline constexpr Event<ZPChatVO> TO_CHAT_VIEW_FROM_RESUME{"to_chat_view_from_resume"};
// The résumé was opened: its card is stored as read, and keeps its place when the record has no sortDate.
inline constexpr Event<std::shared_ptr<ZPResumeVo>> STORE_READ_CARD{"zp_store_read_card"};
// The résumé was deleted on the server.
inline constexpr Event<std::shared_ptr<ZPResumeVo>> DELETE_CARD{"zp_delete_card"};
}  // namespace ZPMessageEvent

}  // namespace velmora
