-- The indexes of schema.sql, for databases that other programs have made. None is unique, and nothing else changes.
--
--   mysql --force < database/indexes.sql
--
-- "Duplicate key name" means that an index is there already.

CREATE INDEX till_company ON store.kt_config (company_id);
CREATE INDEX till_title ON store.kt_printer_title (company_id, store_id, title_type);
CREATE INDEX till_company ON store.kt_employee_role (company_id);
CREATE INDEX till_phone ON store.kt_employee (phone);
CREATE INDEX till_shop ON store.kt_employee (company_id, store_id);
CREATE INDEX till_card_number ON store.kt_member (company_id, card_number);
CREATE INDEX till_phone ON store.kt_member (company_id, phone);
CREATE INDEX till_level ON store.kt_member (company_id, level_id);
CREATE INDEX till_search ON store.kt_member (company_id, username, phone, plate_number, card_number);
CREATE INDEX till_reminders ON store.kt_member (company_id, store_id, delete_time, birthday, last_consume, stay_money, createtime);
CREATE INDEX till_company ON store.kt_member_level (company_id);
CREATE INDEX till_member ON store.kt_member_card (company_id, member_id);
CREATE INDEX till_reminders ON store.kt_member_card (company_id, store_id, card_status, expire_time, surplus_count, member_id);
CREATE INDEX till_member ON store.kt_member_coupon (company_id, member_id, coupon_status);
CREATE INDEX till_shop ON store.kt_appointment (company_id, store_id, status);
CREATE INDEX till_rule ON store.kt_product_role_percent (company_id, product_id, role_id, product_type);
CREATE INDEX till_company ON store.kt_recharge_role_percent (company_id);
CREATE INDEX till_item ON store.t_popedom (u_id, item_text);

CREATE INDEX till_company ON store2.kt_product_sort (company_id);
CREATE INDEX till_bar_code ON store2.kt_product (company_id, bar_code);
CREATE INDEX till_product ON store2.kt_product_stock (company_id, store_id, product_id);
CREATE INDEX till_order_number ON store2.kt_order_product (company_id, store_id, order_number);
CREATE INDEX till_status ON store2.kt_order_product (company_id, store_id, order_status);
CREATE INDEX till_time ON store2.kt_order_product (company_id, store_id, editor_time);
CREATE INDEX till_order_id ON store2.kt_order_product_info (order_id);
CREATE INDEX till_order_id ON store2.kt_order_product_percent (order_id);
CREATE INDEX till_order_number ON store2.kt_order_recharge (company_id, store_id, order_number);
CREATE INDEX till_time ON store2.kt_order_recharge (company_id, store_id, editor_time);
CREATE INDEX till_order_id ON store2.kt_order_recharge_percent (order_id);
CREATE INDEX till_order_number ON store2.kt_order_consume_card (company_id, order_number);
CREATE INDEX till_time ON store2.kt_order_consume_card (company_id, store_id, editor_time);
CREATE INDEX till_order_id ON store2.kt_order_consume_card_detail (order_id);
CREATE INDEX till_order_id ON store2.kt_order_consume_card_percent (order_id);
CREATE INDEX till_member ON store2.kt_member_score_record (company_id, member_id);
CREATE INDEX till_member ON store2.kt_member_follow_record (company_id, member_id);
