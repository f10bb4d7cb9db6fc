#pragma once

#include "car/board/QuickBusiness.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Base of the board's models. Each of them tells how many posts the dealer has left.
class QuickBusinessModel : public AbstractHandleModel {
 public:
  static constexpr int PAGE_NUM = 35;

 protected:
  QuickBusinessModel();

  // Pages come from this path; `unreadable` is what the dealer reads when one makes no sense.
  void serveList(const QString& path, const QString& unreadable);
  // A POST that carries the dealer's uid and these values in its address.
  Call postTo(const QString& path, const Parameters& query = {});
  // How many posts the dealer may still publish.
  void getRemaining(const Reply<int>& reply) { postTo("/ershouche/jqjs/getremain").read(countOf, reply); }

  WebCalls web_;

 private:
  static std::optional<int> countOf(const Json& left);
};

}  // namespace velmora
