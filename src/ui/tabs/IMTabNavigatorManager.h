#pragma once

#include "ui/component/Group.h"
#include "ui/core/ViewClass.h"

namespace velmora {

// Keeps one view per class, each in a container of its own, and shows one of the containers at a time. No screen uses
// it yet.
class IMTabNavigatorManager {
 public:
  static IMTabNavigatorManager& getInstance();

  // Shows the view of that class, and hides all others. If there is no such view yet, creates it in `container`. If
  // `container` is null, too, no view is shown.
  void showView(const ViewClass& viewClass, const std::shared_ptr<Container>& container = nullptr);
  template <class View>
  void showView(const std::shared_ptr<Container>& container = nullptr) {
    showView(ViewClass::of<View>(), container);
  }
  // Returns null if no view of that class has been shown yet.
  std::shared_ptr<Element> getView(const ViewClass& viewClass) const;
  template <class View>
  std::shared_ptr<View> getView() const {
    return std::static_pointer_cast<View>(getView(ViewClass::of<View>()));
  }
  // Forgets the views, but leaves them in their containers.
  void removeAllTab() { entries_.clear(); }

 private:
  struct Entry {
    std::shared_ptr<Element> view;
    std::shared_ptr<Container> context;
  };

  std::vector<Entry> entries_;
};

}  // namespace velmora
