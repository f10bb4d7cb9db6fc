#pragma once

#include "ui/core/ViewClass.h"
#include "ui/tabs/TarvikTabItem.h"

namespace velmora {

// The bottom tab bar with one view per tab. A tab's view is made when the tab is first selected, and lives as long as
// the navigator. Give it its style first (tabStyle, tabBackgroundColor, tabBorderColor), then the tabs:
//
//   <tabs><view name="message" clazz="..." tabText="消息" normalIcon="..." selectedIcon="..."/>...</tabs>
//
// clazz is a name that was given to ViewClass::registerName().
class TarvikTabNavigator : public Group {
 public:
  // Another tab was selected, and its view is there.
  static constexpr char TAB_INDEX_CHANGE[] = "tarvikTabIndexChange";

  TarvikTabNavigator();

  const QString& viewXML() const { return viewXML_; }
  // Destroys the tabs and views that were there. None is selected afterwards.
  void setViewXML(const QString& xml);

  // -1: none
  int index() const { return index_; }
  void setIndex(int index);
  // These take the first tab of that name; without one nothing happens.
  void setTabWithName(const QString& name);  // an empty name is the first tab
  void changeTabFlag(const QString& name, bool show);
  // Null while the tab was never selected.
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

// The navigators by name: other modules reach the tabs of the main screen through "mainInterface".
class TarvikTabNavigatorInstance {
 public:
  // Destroys the one that had the name before.
  static void saveInstance(const QString& name, const std::shared_ptr<TarvikTabNavigator>& navigator);
  static void deleteInstance(const QString& name);
  // Null when there is none.
  static std::shared_ptr<TarvikTabNavigator> getInstance(const QString& name) { return instances().value(name); }

 private:
  static QHash<QString, std::shared_ptr<TarvikTabNavigator>>& instances();
};

}  // namespace velmora
