#pragma once

#include "ui/component/Group.h"
#include "ui/core/ViewClass.h"

namespace velmora {

// Keeps one view per class, each in a container of its own, and shows one of the containers at a time.
class IMTabNavigatorManager {
 public:
  static IMTabNavigatorManager& getInstance();

  // Made in the container when it is not there yet; without a container nothing is shown then.
  void showView(const ViewClass& viewClass, const std::shared_ptr<Container>& container = nullptr);
  template <class View>
  void showView(const std::shared_ptr<Container>& container = nullptr) {
    showView(ViewClass::of<View>(), container);
  }
  // Null when it was never shown.
  std::shared_ptr<Element> getView(const ViewClass& viewClass) const;
  template <class View>
  std::shared_ptr<View> getView() const {
    return std::static_pointer_cast<View>(getView(ViewClass::of<View>()));
  }
  // Forgets the views; they stay where they are.
  void removeAllTab() { entries_.clear(); }

 private:
  struct Entry {
    std::shared_ptr<Element> view;
    std::shared_ptr<Container> context;
  };

  std::vector<Entry> entries_;
};

}  // namespace velmora
