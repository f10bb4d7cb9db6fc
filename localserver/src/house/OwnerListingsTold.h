#pragma once

#include <QtCore/QSet>
#include <QtCore/QString>

namespace localserver {

// What brokers have heard of the listings that owners posted: their calls are held against it.
struct OwnerListingsTold {
  QSet<QString> countedAt;                    // the times that came with the number of new ones
  QSet<std::pair<QString, QString>> granted;  // uid and listing
};

}  // namespace localserver
