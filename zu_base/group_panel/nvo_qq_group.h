#pragma once

#include <QString>

#include "host/object/object.h"

/// An entry of a group: what its button shows.
struct nvo_qq_node : host::object {
    nvo_qq_node(const QString& btnid, const QString& text, const QString& picnormal, const QString& picfocus)
        : btnid{btnid}, text{text}, picnormal{picnormal}, picfocus{picfocus} {}
    QString btnid, text, picnormal, picfocus;
};

/// A named group of entries in their order. Entries are found by their id; the first one counts when several have the
/// same.
class nvo_qq_group : public host::object {
public:
    QString groupid, text;

    const std::vector<std::unique_ptr<nvo_qq_node>>& nodes() const { return nodes_; }

    bool of_addbutton(const QString& st_btnid, const QString& st_text, const QString& st_picnormal,
                      const QString& st_picfocus);
    void of_addbutton(const QString& st_btnid, const QString& st_text, const QString& st_picnormal) {
        of_addbutton(st_btnid, st_text, st_picnormal, st_picnormal);
    }
    // False when there is no such entry.
    bool of_insertbefore(const QString& st_btnid, const QString& st_newbtnid, const QString& st_text,
                         const QString& st_picnormal, const QString& st_picfocus);
    bool of_insertafter(const QString& st_btnid, const QString& st_newbtnid, const QString& st_text,
                        const QString& st_picnormal, const QString& st_picfocus);
    bool of_removebutton(const QString& st_btnid);
    /// Gives the number of entries there were.
    long of_resetlist();
    /// In a message box, for developers.
    void of_showallbtn() const;

private:
    using place = std::vector<std::unique_ptr<nvo_qq_node>>::const_iterator;
    place find(const QString& btnid) const;

    std::vector<std::unique_ptr<nvo_qq_node>> nodes_;
};
