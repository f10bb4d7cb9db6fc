#include "sql/SqlPages.h"

#include <algorithm>
#include <bit>

namespace velmora {
namespace {

constexpr std::string_view FILE_MARK("SQLite format 3", 16);
constexpr size_t FILE_HEADER = 100;
constexpr size_t MOST_CELLS = 100;  // our tables have up to 20 columns; a damaged row may claim any number
enum PageKind { INNER = 5, LEAF = 13 };

}  // namespace

// Reads values one after the other, beginning at a place in a page. Beyond the end every byte is 0.
class SqlPages::Reader {
 public:
  explicit Reader(std::string_view bytes, size_t at = 0) : bytes_(bytes), at_(at) {}
  size_t at() const { return at_; }
  bool isBeyond() const { return at_ > bytes_.size(); }

  uint64_t number(int size) {
    uint64_t value = 0;
    while (size-- > 0) value = value << 8 | next();
    return value;
  }
  // Reads a number of variable length: seven bits of each byte, but all eight of the ninth byte.
  uint64_t varint() {
    uint64_t value = 0;
    for (int count = 0; count < 8; ++count) {
      const uint8_t byte = next();
      value = value << 7 | (byte & 0x7f);
      if (byte < 0x80) return value;
    }
    return value << 8 | next();
  }
  std::string_view text(size_t size) {
    const auto found = at_ < bytes_.size() ? bytes_.substr(at_, size) : std::string_view();
    at_ += size;
    return found;
  }

 private:
  uint8_t next() {
    const size_t at = at_++;
    return at < bytes_.size() ? uint8_t(bytes_[at]) : 0;
  }

  const std::string_view bytes_;
  size_t at_;
};

namespace {

int64_t signedNumber(uint64_t value, int size) {
  const int unused = 64 - 8 * size;
  return int64_t(value << unused) >> unused;
}

template <class Reader>
std::optional<SqlPages::Cell> readCell(uint64_t type, Reader& values) {
  constexpr int SIZES[] = {0, 1, 2, 3, 4, 6, 8};
  if (type == 0) return SqlPages::Cell();
  if (type < std::size(SIZES)) return signedNumber(values.number(SIZES[type]), SIZES[type]);
  if (type == 7) return QByteArray::number(std::bit_cast<double>(values.number(8)), 'g', 17).toStdString();
  if (type < 10) return int64_t(type - 8);
  if (type < 12) return {};
  return std::string(values.text((type - 12) / 2));
}

}  // namespace

SqlPages::SqlPages(QByteArray file) : file_(std::move(file)), unread_(2 * uint64_t(file_.size())) {
  const std::string_view content(file_.constData(), size_t(file_.size()));
  const bool hasHeader = content.starts_with(FILE_MARK);
  if (hasHeader) {
    Reader header(content, FILE_MARK.size());
    const size_t size = header.number(2);
    pageSize_ = size == 1 ? 65536 : std::has_single_bit(size) && size >= 512 ? size : pageSize_;
  }
  isKnown_.resize(size_t(file_.size()) / pageSize_ + 1);
}

std::string_view SqlPages::page(uint32_t number) const {
  if (number == 0 || number >= isKnown_.size()) return {};
  return std::string_view(file_.constData() + (number - 1) * pageSize_, pageSize_);
}

SqlPages::Reader SqlPages::header(uint32_t number) const {
  return Reader(page(number), number == 1 ? FILE_HEADER : 0);
}

// Excludes unused pages from orphans(), since they may still hold deleted rows. Call it only after tree() has read all
// tables: in a damaged file, a table's page may be listed as unused, and tree() would skip it.
void SqlPages::setFreePagesAside() {
  if (!page(1).starts_with(FILE_MARK)) return;
  Reader header(page(1), 32);
  for (auto next = uint32_t(header.number(4)); !page(next).empty() && !isKnown_[next];) {
    isKnown_[next] = true;
    Reader list(page(next));
    next = uint32_t(list.number(4));
    for (uint64_t count = list.number(4); count > 0 && !list.isBeyond(); --count)
      if (const auto free = uint32_t(list.number(4)); !page(free).empty()) isKnown_[free] = true;
  }
}

SqlPages::Tree SqlPages::tree(uint32_t root) {
  Tree tree;
  for (std::vector<uint32_t> waiting{root}; !waiting.empty();) {
    const uint32_t number = waiting.back();
    waiting.pop_back();
    Reader head = header(number);
    const uint64_t kind = head.number(1);
    if ((kind != INNER && kind != LEAF) || isKnown_[number]) {
      tree.isWhole = areWhole_ = false;
      continue;
    }
    isKnown_[number] = true;
    if (kind == LEAF) {
      tree.leaves.push_back(number);
      continue;
    }
    head.text(2);
    uint64_t count = head.number(2);
    head.text(3);
    waiting.push_back(uint32_t(head.number(4)));
    for (; count > 0 && !head.isBeyond(); --count)
      waiting.push_back(uint32_t(Reader(page(number), head.number(2)).number(4)));
  }
  std::ranges::sort(tree.leaves);  // so that rows are mostly read in the order in which they were written
  return tree;
}

std::vector<uint32_t> SqlPages::orphans() {
  setFreePagesAside();
  std::vector<uint32_t> found;
  for (uint32_t number = 1; number < isKnown_.size(); ++number)
    if (!isKnown_[number] && header(number).number(1) == LEAF) found.push_back(number);
  return found;
}

std::vector<SqlPages::Row> SqlPages::rows(uint32_t leaf) {
  std::vector<Row> found;
  Reader head = header(leaf);
  head.text(3);
  const uint64_t count = head.number(2);
  head.text(3);
  for (uint64_t left = count; left > 0 && !head.isBeyond(); --left)
    if (auto row = rowAt(leaf, head.number(2))) found.push_back(std::move(*row));
  areWhole_ = areWhole_ && found.size() == count;
  return found;
}

std::optional<SqlPages::Row> SqlPages::rowAt(uint32_t leaf, size_t place) {
  Reader cell(page(leaf), place);
  const uint64_t length = cell.varint();
  Row row{int64_t(cell.varint()), {}};
  const auto record = payload(cell, length);
  if (!record) return {};
  Reader types(*record);
  const uint64_t start = types.varint();
  Reader values(*record, start);
  while (types.at() < start && !values.isBeyond() && row.cells.size() < MOST_CELLS) {
    auto value = readCell(types.varint(), values);
    if (!value) return {};
    row.cells.push_back(std::move(*value));
  }
  if (types.at() != start || values.at() != record->size()) return {};
  return row;
}

// Returns the whole content of a row; nullopt if a part of it is missing. A long row continues on other pages.
std::optional<std::string> SqlPages::payload(Reader& cell, uint64_t length) {
  if (length > std::min(uint64_t(file_.size()), unread_)) return {};
  const size_t most = pageSize_ - 35, least = (pageSize_ - 12) * 32 / 255 - 23;
  size_t here = length;
  if (length > most) {
    here = least + (length - least) % (pageSize_ - 4);
    if (here > most) here = least;
  }
  unread_ -= here;
  std::string whole(cell.text(here));
  auto next = uint32_t(here < length ? cell.number(4) : 0);
  if (cell.isBeyond()) return {};
  while (whole.size() < length) {
    Reader more(page(next));
    next = uint32_t(more.number(4));
    const std::string_view part = more.text(std::min(length - whole.size(), pageSize_ - 4));
    if (part.empty()) return {};
    unread_ -= part.size();
    whole += part;
  }
  if (next != 0) return {};
  return whole;
}

}  // namespace velmora
