#pragma once

#include <QtCore/QByteArray>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace velmora {

// A damaged database page by page, read without SQLite, which finds no row below a page that it cannot make out. Every
// number in such a file may be wrong.
class SqlPages {
 public:
  using Cell = std::variant<std::monostate, int64_t, std::string>;
  struct Row {
    int64_t rowid = 0;
    std::vector<Cell> cells;
  };
  struct Tree {
    std::vector<uint32_t> leaves;
    bool isWhole = true;
  };

  explicit SqlPages(QByteArray file);

  // The table whose tree begins on that page. The first page's holds the names of all tables.
  Tree tree(uint32_t root);
  // Pages with rows to which none of the trees leads that were asked for.
  std::vector<uint32_t> orphans();
  // Those of a page that are whole, with all that they hold elsewhere.
  std::vector<Row> rows(uint32_t leaf);
  // Whether all that was asked for could be read.
  bool areWhole() const { return areWhole_; }

 private:
  class Reader;

  std::string_view page(uint32_t number) const;  // empty beyond the file
  Reader header(uint32_t number) const;
  void setFreePagesAside();
  std::optional<Row> rowAt(uint32_t leaf, size_t place);
  std::optional<std::string> payload(Reader& cell, uint64_t length);

  const QByteArray file_;
  size_t pageSize_ = 1024;  // ours have that one, also when the file no longer says so
  uint64_t unread_;         // rows may claim the same pages again and again, but not without end
  std::vector<bool> isKnown_;
  bool areWhole_ = true;
};

}  // namespace velmora
