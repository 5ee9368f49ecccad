/*
 * Defines the shared state through which windows and functions pass the connections, the signed-in
 * employee, company settings and receipt titles. The objects last for the whole run and are
 * constructed from top to bottom, so an initializer in another file cannot count on them being
 * ready.
 */
#include "kerv/globals.h"

using host::decimal;

// Texts start as "": a null text would reach the database as NULL.

host::transaction sqlca;
host::transaction sqlca2;
// The comma turns the call into a bool, so that join runs before main; it must stay below both
// transactions.
static const bool joined = (host::transaction::join(sqlca, sqlca2), true);

QString ls_path = "";
const QString ls_rjmc = "Corvane云店会员管理收银系统";
const QString preferences = "HKEY_CURRENT_USER\\software\\kerv";

decimal li_employee_id, li_company_id, li_store_id, li_role_id;
QString gs_username = "", gs_userpass = "", ls_job_number = "", ls_store_name = "", gs_id = "", ls_menu_mess = "";

decimal li_many_cost, li_many_recharge;
QString ls_init_password = "";
decimal li_member_birthday, li_non_arrival, li_time_card, li_service_expire, li_arrears, li_member_money_low,
    li_low_stock;

QString ls_product_header1 = "", ls_product_header2 = "", ls_product_footer1 = "", ls_product_footer2 = "";
QString ls_recharge_header1 = "", ls_recharge_header2 = "", ls_recharge_footer1 = "", ls_recharge_footer2 = "";
QString ls_convert_header1 = "", ls_convert_header2 = "", ls_convert_footer1 = "", ls_convert_footer2 = "";
QString ls_consume_header1 = "", ls_consume_header2 = "", ls_consume_footer1 = "", ls_consume_footer2 = "";

QString ls_setmask = "";
const decimal li_from_store_id = 17;
const decimal li_images_id = 99;
