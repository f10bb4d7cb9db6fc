#pragma once

#include "shenghuo/appointments/AppointmentViewRender.h"

namespace velmora {

struct CommentInfoVO;

// A row of the shop's desk. Its record decides what it is: an appointment, or less high the latest comment or a row of
// the message hub.
class SHDeskListRenderer : public AppointmentViewRender {
 protected:
  void fill() override;
  void measure() override;

 private:
  void showComment(const CommentInfoVO& comment);
  void showMessage(const RecentMessageListVo& row);
};

}  // namespace velmora
