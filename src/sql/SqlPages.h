#pragma once

#include <QtCore/QByteArray>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace velmora {

// Reads a damaged database page by page, to find more rows than SQLite can: SQLite finds a page only through other
// pages, which may be unreadable. Any number in such a file may be wrong.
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

  // Returns the pages with the rows of a table. `root` is the table's first page; 1 stands for the table that lists all
  // other tables. Call it only once for each table: a second call returns no pages, and counts as damage.
  Tree tree(uint32_t root);
  // Returns the pages with rows that belong to none of the trees read so far, except pages that the file lists as
  // unused. Call it after the last tree().
  std::vector<uint32_t> orphans();
  // Returns the rows that begin on this page, including their parts on other pages. Leaves out rows that cannot be read
  // completely.
  std::vector<Row> rows(uint32_t leaf);
  // Whether all pages and rows that were read so far were complete.
  bool areWhole() const { return areWhole_; }

 private:
  class Reader;

  std::string_view page(uint32_t number) const;  // empty if the file has no such page
  Reader header(uint32_t number) const;
  void setFreePagesAside();
  std::optional<Row> rowAt(uint32_t leaf, size_t place);
  std::optional<std::string> payload(Reader& cell, uint64_t length);

  const QByteArray file_;
  size_t pageSize_ = 1024;  // the page size of all our files, used if the header is damaged
  // How many more bytes may be read. Without this limit, reading could take extremely long, since damaged rows may lead
  // to the same pages again and again.
  uint64_t unread_;
  std::vector<bool> isKnown_;
  bool areWhole_ = true;
};

}  // namespace velmora
