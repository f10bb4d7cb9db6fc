#pragma once

#include "zp/optimize/OptimizeScreen.h"

namespace velmora {

// The recruiter's desk: the optimisation of the published jobs, and buttons that lead to the jobs and résumés.
class ZPManagerView : public OptimizeScreen {
 public:
  static constexpr char CONTROLLER[] = "zpDeskViewController";

  ZPManagerView();

  // The dot on the optimise button: the check after the login has found jobs to optimise, and the recruiter has not
  // tapped the button since.
  const std::shared_ptr<Element> flag;

 private:
  void askOnTap(Element& part, const Request<>& request);
  void addShortcuts();
  void reportCity();
  void onLocated(EventObject&);
};

}  // namespace velmora
