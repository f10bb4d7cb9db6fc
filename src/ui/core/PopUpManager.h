#pragma once

#include <list>

#include "runtime/Clock.h"
#include "runtime/Tween.h"
#include "ui/component/Group.h"

namespace velmora {

// Marks a pop-up that stays open when another screen comes to the front: an alert or a hint.
struct OutlastsScreen {};

// Shows pop-ups above the screen, which is dimmed and gets no touches meanwhile. cleanPool() closes all pop-ups and
// sends "close", even if none was open. "close" is also sent when the last pop-up has closed in another way.
class PopUpManager : public EventDispatcher {
 public:
  static constexpr int BackKeyPriorityValueForPopupManager = 100;
  static constexpr double DIALOG_WIDTH = 720;  // the greatest width of alerts and sheets, for wide windows
  static constexpr char POPUP_ALIGN_MIDDLE[] = "middle";
  static constexpr char POPUP_ALIGN_BOTTOM[] = "bottom";
  static constexpr char POPUP_ALIGN_TOP[] = "top";
  static constexpr char MOTION_NONE[] = "none";
  static constexpr char MOTION_FADE[] = "fade";
  static constexpr char MOTION_SLIDE_FROM_DOWN[] = "from_down";

  static PopUpManager& getInstance();

  // Shows a pop-up. Create a new component each time. The back key closes it; if `closeOnBackgroundClick` is true, a
  // tap beside it does, too. The value also applies to pop-ups that are already open.
  void showWindow(const std::shared_ptr<Element>& component, const QString& align = POPUP_ALIGN_MIDDLE,
                  const QString& motion = MOTION_NONE, bool closeOnBackgroundClick = false);
  void cleanPool();
  // Call it when another screen comes to the front. Closes the former screen's pickers, sheets and dialogs, but no
  // alerts and hints.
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
  struct Window {  // an element that was shown as a pop-up, and may be closed by now
    std::weak_ptr<Element> component;
    Tween entry;
  };
  Window* find(const Element& component);
  std::vector<std::shared_ptr<Element>> shown() const;

  std::shared_ptr<Layer> layer_;
  std::list<Window> windows_;
  QString motion_ = MOTION_NONE, align_ = POPUP_ALIGN_MIDDLE;
  bool closeOnBackgroundClick_ = false, cleaning_ = false;
  // While this timer runs, pop-ups ignore taps. It starts when a pop-up has appeared without user input: a tap right
  // after that was meant for what was there before.
  Timer reaction_;
};

}  // namespace velmora
