#pragma once

#include <list>

#include "runtime/Clock.h"
#include "runtime/Tween.h"
#include "ui/component/Group.h"

namespace velmora {

// Marks a pop-up that speaks for the app, whichever screen is below it: an alert, a hint.
struct OutlastsScreen {};

// The one layer of pop-ups, above everything else. While it shows any, it dims the screen behind them and takes every
// touch beside them. Closing empties the layer, and it sends "close".
class PopUpManager : public EventDispatcher {
 public:
  static constexpr int BackKeyPriorityValueForPopupManager = 100;
  static constexpr double DIALOG_WIDTH = 720;  // alerts and sheets grow no wider in a wide window
  static constexpr char POPUP_ALIGN_MIDDLE[] = "middle";
  static constexpr char POPUP_ALIGN_BOTTOM[] = "bottom";
  static constexpr char POPUP_ALIGN_TOP[] = "top";
  static constexpr char MOTION_NONE[] = "none";
  static constexpr char MOTION_FADE[] = "fade";
  static constexpr char MOTION_SLIDE_FROM_DOWN[] = "from_down";

  static PopUpManager& getInstance();

  // Shows the component, a new one each time. Its align, motion and background click hold for all that is open.
  void showWindow(const std::shared_ptr<Element>& component, const QString& align = POPUP_ALIGN_MIDDLE,
                  const QString& motion = MOTION_NONE, bool closeOnBackgroundClick = false);
  void cleanPool();
  // Another screen comes to the front: the pickers, sheets and dialogs of the former one go, alerts and hints stay.
  void closeThoseOfScreen();
  int numWindows() const;

 private:
  PopUpManager() = default;
  void useStage();
  void enter(const std::shared_ptr<Element>& component);
  void applyAlign(Element& component);
  void onReady(EventObject& event);
  void onClick(EventObject& event);
  void onKey(KeyEvent& event);

  class Layer;
  struct Window {  // what is a pop-up, or was one
    std::weak_ptr<Element> component;
    Tween entry;
  };
  Window* find(const Element& component);
  std::vector<std::shared_ptr<Element>> shown() const;

  std::shared_ptr<Layer> layer_;
  std::list<Window> windows_;
  QString motion_ = MOTION_NONE, align_ = POPUP_ALIGN_MIDDLE;
  bool closeOnBackgroundClick_ = false, cleaning_ = false;
  Timer reaction_;  // until what came up by itself takes taps
};

}  // namespace velmora
