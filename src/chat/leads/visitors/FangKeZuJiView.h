#pragma once

#include "chat/leads/list/LeadListScreen.h"
#include "chat/leads/list/LeadRow.h"
#include "model/Footprint.h"

namespace velmora {

// A row with a visitor, and the post that the visitor viewed last.
class FangKeZuJiListRenderer : public LeadRow {
 public:
  using Record = FootprintData;
  static QString uidOf(const Record& visitor) { return visitor.formUid; }
  static QString idOf(const Record& visitor) { return visitor.formUid; }

 private:
  void showRecord() override;
};

// The list of visitors. A tap on a visitor opens the chat with them. Notes in the chat, which only the merchant sees,
// tell which posts the visitor has viewed.
class FangKeZuJiView : public LeadList<FangKeZuJiListRenderer> {
 public:
  FangKeZuJiView();
};

}  // namespace velmora
