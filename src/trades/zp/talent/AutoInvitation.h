#pragma once

#include "screens/Screen.h"

namespace velmora {

// What follows on a screen that has just published jobs. It waits, covered, while job seekers are looked for; the first
// back only takes the cover away. If there are more than three they are invited and the invitations' screen takes its
// place; else that of the success does, with this PublishOrigin. Whoever leaves meanwhile is told by a hint,
// unless he has been told already, and whoever is in a chat sees it when he is back.
void inviteAfterPublishing(Screen& screen, const QStringList& jobIds, int origin);

}  // namespace velmora
