#pragma once

#include "model/ZPResumeVo.h"
#include "mvc/Event.h"
#include "zp/stream/ZPNewsManager.h"

namespace velmora {

// Events from the recruiter's other screens to the message stream, and the data that they carry. The numbers of free
// résumés and new applications are in ZPNewsManager.h.

// A job seeker to open a chat with. If the job seeker is no contact yet, they are added to the strangers.
struct ZPChatVO {
  QString uid;  // if empty, no chat is opened
  QString job;  // the job of interest; if empty, the contact keeps the job that is stored in its business data
  bool isInvited = false;

  // These two convert the job to and from the text that is stored in a contact's business data.
  QString resumeData() const { return "zhaopin{;}" + job; }
  static std::optional<QString> jobOf(const QString& businessData) {
    const QStringList pieces = businessData.split("{;}");
    return pieces.size() == 2 && pieces[0] == "zhaopin" ? std::optional(pieces[1]) : std::nullopt;
  }

  bool operator==(const ZPChatVO&) const = default;
};

namespace ZPMessageEvent {
inline constexpr Event<ZPChatVO> TO_CHAT_VIEW_FROM_RESUME{"to_chat_view_from_resume"};
// Marks a résumé's card in the message stream as read; a résumé without a card gets one. If the résumé has no sortDate,
// the card keeps its own, and so its place in the stream. If the record has an `id`, send ZPResumeListEvent::SET_READ
// instead: that also tells the server.
inline constexpr Event<std::shared_ptr<ZPResumeVo>> STORE_READ_CARD{"zp_store_read_card"};
// Sent when the server has deleted a résumé.
inline constexpr Event<std::shared_ptr<ZPResumeVo>> DELETE_CARD{"zp_delete_card"};
}  // namespace ZPMessageEvent

}  // namespace velmora
