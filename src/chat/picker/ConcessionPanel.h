#pragma once

#include "screens/pickers/ChoiceList.h"
#include "ui/component/Button.h"

namespace velmora {

// The pop-up for choosing the discount on the agent's fee for a rental. It sends REMOVED when it closes. It also closes
// when the screen below it closes or is covered.
class ConcessionPanel : public Group {
 public:
  using Chosen = std::function<void(int tenths)>;

  // Shows `current`, a Concession, as selected. Calls `chosen` only if the merchant confirms the choice.
  static std::shared_ptr<ConcessionPanel> open(Element& screen, int current, Chosen chosen);
  ConcessionPanel(int current, Chosen chosen);

 private:
  std::shared_ptr<Button> addButton(Group& bar, const QString& caption, void (ConcessionPanel::*tapped)(EventObject&));
  void confirm(EventObject& event);
  void close(EventObject&);

  int ticked_;
  const Chosen chosen_;
};

}  // namespace velmora
