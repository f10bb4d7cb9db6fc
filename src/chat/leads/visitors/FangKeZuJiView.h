#pragma once

#include "chat/leads/list/LeadListScreen.h"
#include "chat/leads/list/LeadRow.h"
#include "model/Footprint.h"

namespace velmora {

// A visitor, and the post that he looked at last.
class FangKeZuJiListRenderer : public LeadRow {
 public:
  using Record = FootprintData;
  static QString uidOf(const Record& visitor) { return visitor.formUid; }
  static QString idOf(const Record& visitor) { return visitor.formUid; }

 private:
  void showRecord() override;
};

// The visitors. A tap opens a chat that begins with the posts that he looked at.
class FangKeZuJiView : public LeadList<FangKeZuJiListRenderer> {
 public:
  FangKeZuJiView();
};

}  // namespace velmora
