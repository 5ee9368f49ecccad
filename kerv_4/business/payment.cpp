#include "kerv_4/business/payment.h"

#include "kerv_4/business/codes.h"

host::decimal payment::from_balance() const {
    return pay_id == means::balance ? due : 0;
}
