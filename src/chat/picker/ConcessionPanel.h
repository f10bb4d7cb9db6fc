#pragma once

#include "screens/pickers/ChoiceList.h"
#include "ui/component/Button.h"

namespace velmora {

// The pop-up on which the discount for a rental is chosen, from none down to no fee at all. Both of its buttons close
// it, and it goes when the screen that it was opened from ends or is covered. It sends REMOVED then.
class ConcessionPanel : public Group {
 public:
  using Chosen = std::function<void(int tenths)>;

  // The current one, a Concession, is ticked. The function hears of a confirmed choice only.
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
