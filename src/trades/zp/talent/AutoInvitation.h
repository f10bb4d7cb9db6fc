#pragma once

#include "screens/Screen.h"

namespace velmora {

// Invites job seekers who suit the first two of the jobs that `screen` has just published. Then replaces `screen` by
// the list of those who were invited or, if the server has confirmed no invitation, by the success screen. `origin` is
// a PublishOrigin.
// - If fewer than four job seekers suit these jobs, nobody is invited.
// - Until the invitations have ended, a busy cover lies over `screen`. The first tap on "back" only removes the cover.
// - If the recruiter leaves `screen` before it is replaced, a hint says that the jobs are published.
// - If another screen is in front, such as a chat, `screen` is replaced when the recruiter returns to it.
void inviteAfterPublishing(Screen& screen, const QStringList& jobIds, int origin);

}  // namespace velmora
