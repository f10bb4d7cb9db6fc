#pragma once

#include "shenghuo/appointments/AppointmentViewRender.h"

namespace velmora {

struct CommentInfoVO;

// A row of the shop's desk. It shows an appointment, the latest comment, or a message such as the last one of a chat.
class SHDeskListRenderer : public AppointmentViewRender {
 protected:
  void fill() override;
  void measure() override;

 private:
  void showComment(const CommentInfoVO& comment);
  void showMessage(const RecentMessageListVo& row);
};

}  // namespace velmora
