#pragma once

#include "runtime/Scroller.h"
#include "screens/Screen.h"
#include "ui/widgets/NewSearchTextInput.h"

namespace velmora {

// Names the residential community of a post: one of an earlier post, one nearby, a suggestion, or what was typed.
class PostAreaSelectWindow : public Screen {
 public:
  using Chosen = std::function<void(const QString& name)>;

  // The name is told once at most, and not when he goes back.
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
  const std::shared_ptr<Scroller> known_, suggested_;  // one of the two shows
};

}  // namespace velmora
