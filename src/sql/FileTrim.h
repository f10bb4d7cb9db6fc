#pragma once

#include <QtCore/QString>

namespace velmora {

// The pictures and voices that the device keeps. Once they take too much room, those go that nobody has used for a
// month, the oldest first. What a conversation, a draft or the picture assistant still shows stays, whosever it is: not
// all of it could be fetched again.
namespace FileTrim {

inline constexpr qint64 MOST_BYTES = 512 << 20;

// Beside the event loop, on what lies below the data folder.
void start();
// The same at once.
void trim(const QString& dataFolder, qint64 now, qint64 mostBytes = MOST_BYTES);

}  // namespace FileTrim

}  // namespace velmora
