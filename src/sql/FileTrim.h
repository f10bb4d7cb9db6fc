#pragma once

#include <QtCore/QString>

namespace velmora {

// Limits the disk space for pictures and voice messages. Above the limit, files that were not used for a month are
// deleted, the longest unused first. Files are kept if any user's drafts, picture assistant or latest messages with a
// contact still show them, since some could not be downloaded again.
namespace FileTrim {

inline constexpr qint64 MOST_BYTES = 512 << 20;

// Runs trim() for the app's data folder, in the background. SQLControl calls it when a user's database has been opened.
void start();
// Deletes files that were not used for a month and are no longer shown, as long as the pictures and voice messages
// below `dataFolder` take more than `mostBytes`. Throws, and deletes nothing, if a user's database cannot be read.
// `now` is in milliseconds since the epoch.
void trim(const QString& dataFolder, qint64 now, qint64 mostBytes = MOST_BYTES);

}  // namespace FileTrim

}  // namespace velmora
