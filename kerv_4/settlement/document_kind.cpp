/*
 * Describes the four kinds of document as constants and finds one by its letters. The titles are
 * references to the shared variables, so texts read into those later show up here without any
 * copying.
 */
#include "kerv_4/settlement/document_kind.h"

#include "kerv/globals.h"

// Only this kind sets walk_in; the others get their receipt there, through the default in the
// struct.
const document_kind sale_document{
    .letters = "SP",
    .name = "收银单据",
    .details = "dw_djgl_br2",
    .receipt = "dw_print_sk",
    .walk_in = "dw_print_sk_04",
    .titles = {ls_product_header1, ls_product_header2, ls_product_footer1, ls_product_footer2}};
const document_kind recharge_document{
    .letters = "CZ",
    .name = "充值单据",
    .details = "dw_djgl_br_cz",
    .receipt = "dw_print_cz",
    .titles = {ls_recharge_header1, ls_recharge_header2, ls_recharge_footer1, ls_recharge_footer2}};
const document_kind card_document{
    .letters = "CK",
    .name = "次卡单据",
    .details = "dw_djgl_br3",
    .receipt = "dw_print_ck",
    .titles = {ls_consume_header1, ls_consume_header2, ls_consume_footer1, ls_consume_footer2}};
const document_kind exchange_document{
    .letters = "DH",
    .name = "积分兑换",
    .details = "dw_djgl_br2",
    .receipt = "dw_print_jf",
    .titles = {ls_convert_header1, ls_convert_header2, ls_convert_footer1, ls_convert_footer2}};

const document_kind& document_kind::of(const QString& letters) {
    // Sales are not in the loop because they are the fallback: "SP", an empty text and unknown
    // letters all end there.
    for (const auto* kind : {&recharge_document, &card_document, &exchange_document})
        if (letters == QLatin1String{kind->letters})
            return *kind;
    return sale_document;
}
