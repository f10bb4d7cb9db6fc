#pragma once

#include "services/calls/RelayCalls.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// For a change of a post. Longer than the line's own: a change that is given up for lost may well have been made.
inline constexpr qint64 POST_CHANGE_PATIENCE_MS = WebCalls::DEADLINE_MS;

// A refusal comes with the words for the merchant.
void deleteMemberPost(RelayCalls& relay, const QString& id, const Reply<Nothing>& reply);
// The address of its small picture; empty when it has none.
void getPostThumbnail(WebCalls& web, const QString& id, const Reply<QString>& reply);

}  // namespace velmora
