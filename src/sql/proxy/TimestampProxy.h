#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

// The versions of the friend list, the groups and the black list in the user's database; 0 if no version is stored.
class TimestampProxy : public TableProxy<TimestampProxy> {
 public:
  quint32 chect_timestamp_friend() { return version("friend"); }
  quint32 chect_timestamp_team() { return version("team"); }
  quint32 chect_timestamp_block() { return version("block"); }
  // `type` is "friend", "team" or "block".
  bool updata_timestamp_friend(const QString& type, quint32 value);

 private:
  quint32 version(const QString& type);
};

}  // namespace velmora
