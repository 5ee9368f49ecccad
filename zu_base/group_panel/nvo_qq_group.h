#pragma once

#include <QString>

#include "host/object/object.h"

/// An entry of a group: what its button shows, and its neighbours.
class nvo_qq_node : public host::object {
public:
    nvo_qq_node(const QString& btnid, const QString& text, const QString& picnormal, const QString& picfocus)
        : btnid{btnid}, text{text}, picnormal{picnormal}, picfocus{picfocus} {}
    QString btnid, text, picnormal, picfocus;

    // Null at the ends.
    nvo_qq_node* previousnode() const { return previous_; }
    nvo_qq_node* nextnode() const { return next_.get(); }

private:
    friend class nvo_qq_group;
    nvo_qq_node* previous_ = nullptr;
    std::unique_ptr<nvo_qq_node> next_;
};

/// A named group of entries in their order. Entries are found by their id; the first one counts when several have the
/// same.
///
///     for (auto* node = group.firstnode(); node; node = node->nextnode()) …
class nvo_qq_group : public host::object {
public:
    QString groupid, text;

    // Null in an empty group.
    nvo_qq_node* firstnode() const { return first_.get(); }
    nvo_qq_node* lastnode() const { return last_; }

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
    /// Removes all entries, and returns how many there were.
    long of_resetlist();
    /// Lists the entries in a message box, for developers.
    void of_showallbtn() const;

private:
    nvo_qq_node* find(const QString& btnid) const;
    /// Inserts an entry behind `previous`, or in front of all.
    void insert(nvo_qq_node* previous, std::unique_ptr<nvo_qq_node> node);
    /// The pointer that owns the entry behind `node`, or the first entry.
    std::unique_ptr<nvo_qq_node>& behind(nvo_qq_node* node) { return node ? node->next_ : first_; }

    std::unique_ptr<nvo_qq_node> first_;
    nvo_qq_node* last_ = nullptr;
};
