#pragma once

#include <QAbstractTableModel>
#include <QSortFilterProxyModel>

#include "host/datawindow/data_store.h"

/// A company with 100,000 members, the definition of their list, and the same list made with Qt alone.
namespace members {

inline constexpr int count = 100'000, company = 1'000;

/// Writes the company into the test server.
void fill(host::transaction& connection);

extern const char* const select;
/// Registers the data objects "members" and "levels".
void provide_definitions();

struct member {
    QString username, phone, plate_number, card_number;
    int level_id, sex;
    double stay_money;
    int id;
};

/// The members as a program with nothing but Qt would hold them.
class model : public QAbstractTableModel {
public:
    static constexpr int sort_role = Qt::UserRole;

    /// Copies the members in the same order.
    explicit model(host::data_store& rows);

    const std::vector<member>& all() const { return members_; }
    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;

private:
    std::vector<member> members_;
    QHash<int, QString> levels_;
};

/// Members that hold the text in one of four columns.
class filter : public QSortFilterProxyModel {
public:
    explicit filter(model& source);
    void search(const QString& text);

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;

private:
    const model& source_;
    QString text_;
};

}  // namespace members
