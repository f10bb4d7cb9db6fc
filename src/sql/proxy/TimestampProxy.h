#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

// The versions of the friend list, the groups and the black list that the user's database holds; 0 when there is none.
class TimestampProxy : public TableProxy<TimestampProxy> {
 public:
  quint32 chect_timestamp_friend() { return version("friend"); }
  quint32 chect_timestamp_team() { return version("team"); }
  quint32 chect_timestamp_block() { return version("block"); }
  // The type is one of the three above.
  bool updata_timestamp_friend(const QString& type, quint32 value);

 private:
  quint32 version(const QString& type);
};

}  // namespace velmora
