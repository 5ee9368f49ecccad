#pragma once

#include <algorithm>
#include <unordered_map>

#include "host/datawindow/column_data.h"
#include "host/datawindow/definition.h"

namespace host {

/// The records of a data store: their values and states, and which of them are shown, filtered out and deleted.
///
/// Those three are lists of record numbers, so that filtering, sorting and deleting move no data. A record keeps its
/// number until all are dropped.
class row_set {
public:
    using record = std::uint32_t;
    enum class state : std::uint8_t {
        untouched,  ///< new and never written to: neither counted nor saved
        added,      ///< new: INSERT
        stored,     ///< as in the database
        changed     ///< UPDATE
    };
    /// What was written since the last save.
    struct change {
        std::vector<bool> columns;
        std::unordered_map<int, value> keys;  ///< key columns by number, as they are in the database
    };
    /// States before a save, to be put back when it is undone.
    struct saved_states {
        std::vector<std::pair<record, state>> states;
        std::unordered_map<record, change> changes;
        std::vector<record> deleted;
    };

    explicit row_set(const definition& layout);

    std::vector<column_data>& columns() { return columns_; }
    const std::vector<column_data>& columns() const { return columns_; }
    std::size_t size() const { return states_.size(); }

    const std::vector<record>& shown() const { return shown_; }
    /// Those shown and those filtered out, in order.
    const std::vector<record>& all() const { return all_.empty() ? shown_ : all_; }
    const std::vector<record>& deleted() const { return deleted_; }
    std::size_t hidden() const { return all_.empty() ? 0 : all_.size() - shown_.size(); }

    /// A new record with the initial values, shown at this place, from 0.
    record insert(std::size_t place);
    /// Takes over records whose values were appended to the columns: shown last, as in the database.
    void adopt_appended();
    void remove(std::size_t place);
    /// Shows a record in front of the one at `before`, or last.
    void move(std::size_t place, std::size_t before);
    /// Sets a value. A stored record counts as changed only when it gets another value than it has.
    void write(record record, int column, const value& v);
    /// Shows only the records for which `keep` is true.
    template <class Predicate>
    void filter(const Predicate& keep);
    /// `order` sorts a list of records.
    template <class Order>
    void sort(const Order& order);

    /// A number that no other record ever has, not even the same one in a copy of this set.
    long id_of(record record) const { return (serial_.number << 32) + record; }
    state state_of(record record) const { return static_cast<state>(states_[record] & 3); }
    bool selected(record record) const { return states_[record] & 4; }
    void select(record record, bool on) {
        states_[record] = static_cast<std::uint8_t>((states_[record] & 3) | (on ? 4 : 0));
    }
    /// The values of the key columns: by them a record is found again after the rows were read again.
    std::vector<value> keys_of(record record) const;
    /// Columns written since the last save; null when there are none.
    const change* change_of(record record) const;
    long modified() const;

    /// Marks the records that were saved as stored. Returns their states before.
    saved_states mark_saved();
    /// To be called when the save was rolled back: what it wrote has to be written again, with what was changed since.
    void restore(const saved_states& saved);

private:
    void set_state(record record, state state) {
        states_[record] = static_cast<std::uint8_t>((states_[record] & 4) | static_cast<std::uint8_t>(state));
    }

    struct serial {  ///< a copy gets its own number
        serial() = default;
        serial(const serial&) {}
        serial& operator=(const serial&) = delete;
        const long number = ++last;
        static inline long last = 0;
    };

    serial serial_;
    std::vector<column_data> columns_;
    std::vector<value> initial_;
    std::vector<bool> is_key_;
    std::vector<std::uint8_t> states_;           ///< with the selection in bit 2
    std::vector<record> shown_, all_, deleted_;  ///< all_ stays empty while nothing is filtered out
    std::unordered_map<record, change> changes_;
};

template <class Predicate>
void row_set::filter(const Predicate& keep) {
    std::vector<record> kept;
    std::ranges::copy_if(all(), std::back_inserter(kept), keep);
    if (all_.empty())
        all_ = std::move(shown_);
    shown_ = std::move(kept);
    if (shown_.size() == all_.size())
        all_ = {};
}

template <class Order>
void row_set::sort(const Order& order) {
    order(shown_);
    if (!all_.empty())
        order(all_);
}

}  // namespace host
