#include "zu_base/group_panel/nvo_qq_group.h"

#include "host/window/application.h"

void nvo_qq_group::insert(nvo_qq_node* previous, std::unique_ptr<nvo_qq_node> node) {
    auto& place = behind(previous);
    node->previous_ = previous;
    node->next_ = std::move(place);
    (node->next_ ? node->next_->previous_ : last_) = node.get();
    place = std::move(node);
}

nvo_qq_node* nvo_qq_group::find(const QString& btnid) const {
    auto* node = btnid.isNull() ? nullptr : firstnode();
    while (node && (node->btnid.isNull() || node->btnid != btnid)) node = node->nextnode();
    return node;
}

bool nvo_qq_group::of_addbutton(const QString& st_btnid, const QString& st_text, const QString& st_picnormal,
                                const QString& st_picfocus) {
    insert(last_, std::make_unique<nvo_qq_node>(st_btnid, st_text, st_picnormal, st_picfocus));
    return true;
}

bool nvo_qq_group::of_insertbefore(const QString& st_btnid, const QString& st_newbtnid, const QString& st_text,
                                   const QString& st_picnormal, const QString& st_picfocus) {
    const auto* found = find(st_btnid);
    if (found)
        insert(found->previous_, std::make_unique<nvo_qq_node>(st_newbtnid, st_text, st_picnormal, st_picfocus));
    return found;
}

bool nvo_qq_group::of_insertafter(const QString& st_btnid, const QString& st_newbtnid, const QString& st_text,
                                  const QString& st_picnormal, const QString& st_picfocus) {
    auto* found = find(st_btnid);
    if (found)
        insert(found, std::make_unique<nvo_qq_node>(st_newbtnid, st_text, st_picnormal, st_picfocus));
    return found;
}

bool nvo_qq_group::of_removebutton(const QString& st_btnid) {
    auto* found = find(st_btnid);
    if (!found)
        return false;
    auto next = std::move(found->next_);
    (next ? next->previous_ : last_) = found->previous_;
    behind(found->previous_) = std::move(next);
    return true;
}

long nvo_qq_group::of_resetlist() {
    long count = 0;
    for (; first_; ++count) first_ = std::move(first_->next_);
    last_ = nullptr;
    return count;
}

void nvo_qq_group::of_showallbtn() const {
    QString list = "结点列表";
    for (const auto* node = firstnode(); node; node = node->nextnode()) list += "\n" + node->btnid + "\t" + node->text;
    if (first_)
        list += "\n头结点:" + first_->btnid + "\n尾结点:" + last_->btnid;
    host::message_box("Node List", list);
}
