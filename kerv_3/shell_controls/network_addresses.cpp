#include "kerv_3/shell_controls/network_addresses.h"

#include <QStringList>

#include "host/system/machine.h"

int nvo_getip::of_getip(std::vector<QString>& as_ip, std::vector<QString>& as_mask) const {
    const auto adapters = host::the_machine().adapters();
    for (auto* list : {&as_ip, &as_mask})
        if (list->size() < adapters.size())
            list->resize(adapters.size());
    for (std::size_t i = 0; i < adapters.size(); ++i) {
        as_ip[i] = adapters[i].address;
        as_mask[i] = adapters[i].mask;
    }
    return static_cast<int>(adapters.size());
}

QString nvo_getip::of_convertip(unsigned long ausl_ip) const {
    QStringList numbers;
    for (int i = 0; i < 4; ++i) numbers += QString::number(ausl_ip >> 8 * i & 255);
    return numbers.join('.');
}

QString nvo_getmac::of_getmac() const {
    QString last = "";
    for (const auto& adapter : host::the_machine().adapters())
        if (!adapter.hardware.isEmpty())
            last = adapter.hardware;
    return last;
}

QString gf_numconvert(int ai_value, int ai_method) {
    if (ai_value == 0)
        return "00";
    if (ai_value < 0 || (ai_method != 2 && ai_method != 16))
        return "0";
    return QString::number(ai_value, ai_method).toUpper().rightJustified(2, '0');
}
