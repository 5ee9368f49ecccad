#pragma once

#include <QByteArray>
#include <optional>
#include <vector>

namespace host {

/// What became of some work. It is unclear when others have changed since what would tell, or when nothing would.
struct outcome {
    enum kind { unanswered, unclear, lost, stored } is;

    constexpr outcome(kind is) : is{is} {}
    explicit operator bool() const { return is == stored; }
    bool operator==(const outcome&) const = default;
};

/// A question about rows, and its answers without some work and with it: whoever has it can find out later whether that
/// was stored.
struct evidence {
    QByteArray database;  ///< empty when the question names it
    QByteArray question;
    std::vector<QByteArray> texts;
    std::optional<QByteArray> without = {}, with = {};  ///< all cells, a line each; none after an error

    /// By what the rows are now, on a line on which the work can't be stored any more.
    outcome judge(const QByteArray& now) const;
    /// For people who ask the server themselves.
    QByteArray sql() const { return (database.isEmpty() ? "" : "USE `" + database + "`; ") + question + "; "; }
};

}  // namespace host
