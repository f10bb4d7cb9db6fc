#pragma once

#include "runtime/Scroller.h"
#include "screens/Screen.h"
#include "ui/widgets/NewSearchTextInput.h"

namespace velmora {

// The screen to select a post's residential community: one of an earlier post, one nearby, a suggestion, or typed text.
class PostAreaSelectWindow : public Screen {
 public:
  using Chosen = std::function<void(const QString& name)>;

  // Calls `chosen` once at most, and not if the merchant goes back or confirms an empty text.
  PostAreaSelectWindow(const Chosen& chosen, int cityId);

 private:
  void addSearchRow();
  std::shared_ptr<Scroller> addPane();
  void showSuggestions(bool show);
  QString typed() const;
  void onTyped(EventObject&);
  void choose(const QString& name);

  const Chosen chosen_;
  const int cityId_;
  std::shared_ptr<NewSearchTextInput> search_;
  const std::shared_ptr<Scroller> known_, suggested_;  // only one of the two is visible
};

}  // namespace velmora
