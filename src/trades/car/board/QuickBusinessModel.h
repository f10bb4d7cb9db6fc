#pragma once

#include "car/board/QuickBusiness.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// The base of the board's models. Each of them can ask how many posts the dealer may still publish.
class QuickBusinessModel : public AbstractHandleModel {
 public:
  static constexpr int PAGE_NUM = 35;

 protected:
  QuickBusinessModel();

  // Answers GET_LIST_DATA with pages from `path`. If a page cannot be parsed, the answer is a failure, and `unreadable`
  // is its text for the dealer.
  void serveList(const QString& path, const QString& unreadable);
  // Returns a POST call whose address carries the dealer's uid and `query`.
  Call postTo(const QString& path, const Parameters& query = {});
  // Replies how many posts the dealer may still publish.
  void getRemaining(const Reply<int>& reply) { postTo("/ershouche/jqjs/getremain").read(countOf, reply); }

  WebCalls web_;

 private:
  static std::optional<int> countOf(const Json& left);
};

}  // namespace velmora
