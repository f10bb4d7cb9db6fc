#pragma once

#include "ui/component/ClosesOnBack.h"
#include "ui/component/Group.h"
#include "ui/component/List.h"
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {

// A row of buttons, one for each filter, each of which opens its options below the row. It fills its parent, and lets
// touches through to what lies below the row while it is closed.
class ScreeningCom : public Group {
 public:
  static constexpr double btnHeight = 60;

  explicit ScreeningCom(const QStringList& titles);

  // After every choice, also of the same option.
  std::function<void(int filter, const ResumeOption&)> onChoice;
  // A filter was opened that has no options yet.
  std::function<void(int filter)> onMissing;

  void setOptions(int filter, const ResumeOptions& options);
  // False when it was not open.
  bool close(int filter);

 private:
  class ScreeningButton;

  void open(std::optional<int> filter);
  void choose(IndexChangeEvent& tap);

  std::vector<std::shared_ptr<ScreeningButton>> buttons_;
  std::shared_ptr<Group> shade_;
  std::shared_ptr<List> screeningList_;
  std::optional<int> open_;
  const ClosesOnBack back_{*this, [this] { return open_ && close(*open_); }};
};

}  // namespace velmora
