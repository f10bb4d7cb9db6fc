/*
 * Creates views on demand and remembers them with their containers, so that showing a class again
 * reuses its view and the state in it.
 */
#include "ui/tabs/IMTabNavigatorManager.h"

namespace velmora {

IMTabNavigatorManager& IMTabNavigatorManager::getInstance() {
  static IMTabNavigatorManager instance;
  return instance;
}

void IMTabNavigatorManager::showView(const ViewClass& viewClass, const std::shared_ptr<Container>& container) {
  if (!viewClass) return;
  // Hides everything first, so no view stays visible if none is found and no container is given.
  // Visibility belongs to the container, so views must not share one.
  for (const Entry& entry : entries_) entry.context->setVisible(false);
  for (const Entry& entry : entries_)
    if (viewClass.isClassOf(*entry.view)) return entry.context->setVisible(true);
  if (!container) return;
  const auto view = viewClass.make();
  view->fillParent();
  container->addElement(view);
  container->setVisible(true);
  entries_.push_back({view, container});
}

std::shared_ptr<Element> IMTabNavigatorManager::getView(const ViewClass& viewClass) const {
  for (const Entry& entry : entries_)
    if (viewClass && viewClass.isClassOf(*entry.view)) return entry.view;
  return nullptr;
}

}  // namespace velmora
