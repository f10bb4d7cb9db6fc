#pragma once

#include "zp/optimize/OptimizeScreen.h"

namespace velmora {

// The recruiter's desk: the optimisation of his jobs, and the ways to jobs and résumés.
class ZPManagerView : public OptimizeScreen {
 public:
  static constexpr char CONTROLLER[] = "zpDeskViewController";

  ZPManagerView();

  // The dot at the optimise button.
  const std::shared_ptr<Element> flag;

 private:
  void askOnTap(Element& part, const Request<>& request);
  void addShortcuts();
  void reportCity();
  void onLocated(EventObject&);
};

}  // namespace velmora
