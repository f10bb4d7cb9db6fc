#pragma once

#include "ui/core/ViewClass.h"
#include "ui/tabs/TarvikTabItem.h"

namespace velmora {

// A tab bar at the bottom of the screen, with a view for each tab. A view is created when its tab is first selected.
// Set the style first, and then the tabs, with setViewXML():
//
//   <tabs><view name="message" clazz="..." tabText="消息" normalIcon="..." selectedIcon="..."/>...</tabs>
//
// clazz is a name that was given to ViewClass::registerName().
class TarvikTabNavigator : public Group {
 public:
  // Sent when another tab has been selected. Its view exists by then.
  static constexpr char TAB_INDEX_CHANGE[] = "tarvikTabIndexChange";

  TarvikTabNavigator();

  const QString& viewXML() const { return viewXML_; }
  // Replaces all tabs, and destroys the former ones with their views. No tab is selected afterwards.
  void setViewXML(const QString& xml);

  // The index of the selected tab; -1 if there is none.
  int index() const { return index_; }
  void setIndex(int index);
  // Both use the first tab of that name, and do nothing if there is none.
  void setTabWithName(const QString& name);  // an empty name selects the first tab
  void changeTabFlag(const QString& name, bool show);
  // Both return null if the tab has never been selected.
  std::shared_ptr<Element> getViewWithIndex(int index) const;
  std::shared_ptr<Element> getViewWithName(const QString& name) const { return getViewWithIndex(indexOf(name)); }

  double tabHeight() const { return tabHeight_; }
  void setTabHeight(double height);

  void destroy() override;

 protected:
  void drawBackground(double width, double height) override;

 private:
  struct Tab {
    QString name, clazz;
    std::shared_ptr<Element> instance;
  };

  int indexOf(const QString& name) const;
  TarvikTabItem& itemAt(int index) const { return static_cast<TarvikTabItem&>(*bar_->childAt(index)); }
  void onPress(EventObject& event);
  void reset();

  QString viewXML_;
  std::vector<Tab> tabs_;
  int index_ = -1;
  double tabHeight_ = 98;
  const std::shared_ptr<Group> content_ = std::make_shared<Group>();
  const std::shared_ptr<HGroup> bar_ = std::make_shared<HGroup>();
};

// Stores tab navigators by name, so that other modules can reach them. The main screen's one is "mainInterface".
class TarvikTabNavigatorInstance {
 public:
  // Destroys another navigator that had this name before.
  static void saveInstance(const QString& name, const std::shared_ptr<TarvikTabNavigator>& navigator);
  static void deleteInstance(const QString& name);
  // Returns null if there is no navigator of that name.
  static std::shared_ptr<TarvikTabNavigator> getInstance(const QString& name) { return instances().value(name); }

 private:
  static QHash<QString, std::shared_ptr<TarvikTabNavigator>>& instances();
};

}  // namespace velmora
