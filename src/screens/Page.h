#pragma once

#include <memory>
#include <vector>

#include "mvc/Request.h"

namespace velmora {

// Which page of a list is wanted.
template <class Filter = Nothing>
struct PageQuery {
  int number = 0;
  int size = 0;
  Filter filter = {};
};

// One page of a list.
template <class Record>
struct Page {
  std::vector<std::shared_ptr<Record>> rows;
  std::optional<bool> more = {};  // whether another page follows; if the server does not say, Paging::End decides
};

template <class Record, class Filter = Nothing>
using PageRequest = ReadRequest<PageQuery<Filter>, Page<Record>>;

}  // namespace velmora
