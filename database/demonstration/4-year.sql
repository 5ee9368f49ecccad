-- A year of business. Balances, points and count cards of the members are what the documents leave of them.

USE store2;

CREATE TEMPORARY TABLE choice AS
SELECT company_id, product_type, ROW_NUMBER() OVER (PARTITION BY company_id, product_type ORDER BY sort DESC, store.pick('shelf', id, 9999), id) n, id
FROM kt_product;
ALTER TABLE choice ADD PRIMARY KEY (company_id, product_type, n);

-- Each visit to a shop: who came, and what became of it.
CREATE TEMPORARY TABLE sale AS
SELECT ROW_NUMBER() OVER (ORDER BY at, v.store_id, v.seed) id, v.company_id, v.store_id, v.days, v.at, IFNULL(p.id, 0) member_id,
  CASE WHEN days BETWEEN 1 AND 24 AND slot = 1 AND store.pick('owed', v.seed, 4) = 0 THEN 'suspended'
    WHEN store.pick('quick', v.seed, 100) < 4 THEN 'quick'
    WHEN p.id AND store.pick('exchange', v.seed, 100) < 4 THEN 'exchange' ELSE 'sale' END kind,
  0.00 money, 0.00 reduce, 0.00 coupon, 0.00 due, 0 pay_id, 0 points
FROM (
  SELECT s.*, d.seq days, slot.seq slot, d.seq * 1000 + s.store_id * 100 + slot.seq seed,
    store.moment(d.seq, (slot.seq - 1 + store.pick('minute', d.seq * 1000 + s.store_id * 100 + slot.seq, 90) / 100) / s.busy) at
  FROM (SELECT 1 company_id, 1 store_id, 9 busy, 130 members UNION ALL SELECT 1, 2, 4, 45 UNION ALL SELECT 2, 3, 5, 90) s
  JOIN seq_0_to_364 d JOIN seq_1_to_9 slot ON slot.seq <= s.busy AND (d.seq = 0 OR store.pick('came', d.seq * 1000 + s.store_id * 100 + slot.seq, 10) < 8)) v
LEFT JOIN person p ON p.store_id = v.store_id AND p.k = 1 + store.pick('who', v.seed, v.members * 5 / 4) AND p.joined < v.at AND v.at < p.left_at;
ALTER TABLE sale ADD PRIMARY KEY (id), MODIFY money decimal(12,2), MODIFY reduce decimal(12,2), MODIFY coupon decimal(12,2), MODIFY due decimal(12,2);

CREATE TEMPORARY TABLE line (sale_id int, product_id int, number int, price decimal(12,2), PRIMARY KEY (sale_id, product_id));
INSERT IGNORE INTO line
SELECT s.id, p.id, CASE
    WHEN p.product_type = 1 THEN IF(store.pick('two', s.id, 8) = 0, 2, 1)
    WHEN s.member_id = 0 OR p.expire_day = 0 OR p.retail_price > 170 THEN 1
    ELSE ELT(1 + LEAST(2, store.pick('uses', s.id * 9 + l.seq, 28)), 10, 5, 1) END,
  IF(s.member_id, p.member_price, p.retail_price)
FROM sale s JOIN seq_1_to_3 l ON l.seq = 1 OR store.pick('more', s.id * 9 + l.seq, l.seq * 2 - 1) = 0
JOIN (SELECT company_id, product_type, COUNT(*) all_choices FROM choice GROUP BY company_id, product_type) a
  ON a.company_id = s.company_id AND a.product_type = IF(store.pick('type', s.id * 9 + l.seq, 100) < 70, 2, 1)
JOIN choice c ON c.company_id = a.company_id AND c.product_type = a.product_type
  AND c.n = 1 + LEAST(store.pick('this', s.id * 9 + l.seq, all_choices), store.pick('that', s.id * 9 + l.seq, all_choices))
JOIN kt_product p ON p.id = c.id
WHERE s.kind IN ('sale', 'suspended');
INSERT INTO line
SELECT s.id, p.id, 1, p.member_price
FROM sale s JOIN kt_product p ON p.id = (SELECT id FROM kt_product WHERE company_id = s.company_id AND product_type = 1 AND is_convert = 1
  ORDER BY store.pick('gift', id + s.id, 9999), id LIMIT 1)
WHERE s.kind = 'exchange';

UPDATE sale s JOIN (SELECT sale_id, SUM(number * price) money FROM line GROUP BY sale_id) l ON l.sale_id = s.id SET s.money = l.money;
UPDATE sale SET money = 20 + store.pick('amount', id, 26) * 10 WHERE kind = 'quick';
UPDATE sale SET reduce = CASE WHEN store.pick('reduce', id, 100) < 10 THEN money % 10 WHEN store.pick('reduce', id, 100) < 15 THEN ROUND(money / 10) ELSE 0 END
WHERE kind <> 'exchange';
UPDATE sale SET coupon = IF(money < 200, 10, 20) WHERE kind = 'sale' AND member_id AND money >= 100 AND store.pick('coupon', id, 100) < 6;
UPDATE sale SET due = IF(kind = 'exchange', 0, money - reduce - coupon);

-- Members recharge when they join and now and then. What a balance does not cover is paid otherwise.
CREATE TEMPORARY TABLE recharge AS
SELECT ROW_NUMBER() OVER (ORDER BY at, member_id) id, r.*, ELT(size, 500, 1000, 2000, 3000) money, ELT(size, 0, 100, 300, 500) give
FROM (
  SELECT p.id member_id, p.company_id, p.store_id, 1 + LEAST(store.pick('size', p.id * 20 + seq, 4), store.pick('more', p.id * 20 + seq, 4)) size,
    IF(seq, store.moment(FLOOR((@today - p.joined) / 86400) + 1 - seq * (90 + store.pick('again', p.id, 90)), store.pick('noon', p.id + seq, 100) / 100),
      LEAST(@now, p.joined + 600)) at, p.left_at
  FROM person p JOIN seq_0_to_3 ON seq = 0 OR p.joined + seq * (90 + store.pick('again', p.id, 90)) * 86400 < @today
  WHERE store.pick('poor', p.id, 100) > 3) r
WHERE at < left_at;

UPDATE sale SET pay_id = CASE
  WHEN kind = 'suspended' THEN 7
  WHEN kind = 'exchange' THEN 9
  WHEN member_id AND store.pick('pay', id, 10) < 8 THEN 8
  ELSE ELT(1 + store.pick('cash', id, 10), 4, 4, 4, 4, 5, 5, 5, 2, 2, 6) END;
UPDATE sale s JOIN (
  SELECT id, SUM(money) OVER (PARTITION BY member_id ORDER BY at, id) money FROM (
    SELECT 0 id, member_id, at, money + give money FROM recharge UNION ALL SELECT id, member_id, at, -due FROM sale WHERE pay_id = 8) b) b ON b.id = s.id
SET s.pay_id = IF(store.pick('phone', s.id, 3), 4, 5) WHERE b.money < 55 + store.pick('rest', s.id, 100);

-- A few spend nearly all they have left.
INSERT INTO sale
SELECT (SELECT MAX(id) FROM sale) + ROW_NUMBER() OVER (ORDER BY at, member_id), company_id, store_id, 0, at + 1200, member_id, 'quick', rest, 0, 0, rest, 8, 0
FROM (
  SELECT p.company_id, p.store_id, b.member_id, b.at, FLOOR(b.money - 3 - store.pick('last', b.member_id, 40)) rest,
    ROW_NUMBER() OVER (PARTITION BY p.store_id ORDER BY b.money, b.member_id) n
  FROM (SELECT member_id, MAX(at) at, SUM(money) money FROM (
    SELECT member_id, at, money + give money FROM recharge UNION ALL SELECT member_id, at, IF(pay_id = 8, -due, 0) FROM sale) a GROUP BY member_id) b
  JOIN person p ON p.id = b.member_id WHERE b.money > 55 AND b.at < @today) l
WHERE n <= 4;

-- Points, and the exchanges that they are enough for.
UPDATE sale s JOIN store.kt_config c ON c.company_id = s.company_id SET s.points = ROUND(s.due / c.many_cost) WHERE s.kind IN ('sale', 'quick');
UPDATE sale s JOIN line l ON l.sale_id = s.id JOIN kt_product p ON p.id = l.product_id SET s.points = -p.convert_point WHERE s.kind = 'exchange';
DELETE s, line FROM sale s JOIN (
  SELECT id, SUM(points) OVER (PARTITION BY member_id ORDER BY at, id) points FROM sale WHERE member_id AND kind <> 'suspended') b ON b.id = s.id
JOIN line ON line.sale_id = s.id WHERE s.kind = 'exchange' AND b.points < 0;

-- The documents.
CREATE TEMPORARY TABLE cashier AS
SELECT store_id, ROW_NUMBER() OVER (PARTITION BY store_id ORDER BY id) - 1 n, id FROM store.kt_employee WHERE role_id < 4;

INSERT INTO kt_order_product_info (product_name, product_number, product_price, product_money, company_id, store_id, order_id, product_id,
  buy_price, product_images, product_score_one, product_score_all, profit_money, expire_time, product_type, createtime)
SELECT p.product_name, l.number, l.price, l.number * l.price, s.company_id, s.store_id, s.id, p.id, p.buy_price, '/uploads/images/',
  -LEAST(s.points, 0), -LEAST(s.points, 0) * l.number, (l.price - p.buy_price) * l.number,
  IF(p.product_type = 1 OR p.expire_day = 0, '2099-12-29', FROM_UNIXTIME(s.at, '%Y-%m-%d') + INTERVAL p.expire_day DAY), p.product_type, s.at - 60
FROM sale s JOIN line l ON l.sale_id = s.id JOIN kt_product p ON p.id = l.product_id
UNION ALL
SELECT '快速消费', 1, money, due, company_id, store_id, id, 0, 0, '/uploads/images/', 0, 0, due, '2099-12-28', 1, at FROM sale WHERE kind = 'quick'
ORDER BY 7, 8;

INSERT INTO kt_order_product (id, company_id, store_id, member_id, employee_id, order_number, order_name, order_status, coupon_money, use_score,
  product_total_price, order_money, reduce_money, pay_money, use_balance, profit_money, service_money, goods_money, buy_price, product_number,
  pay_id, is_point_convert, remark, sex, give_score, editor_time, createtime)
SELECT s.id, s.company_id, s.store_id, s.member_id, c.id, CONCAT(IF(s.kind = 'exchange', 'DH', 'SP'), FROM_UNIXTIME(s.at, '%Y%m%d%H%i%s'), LPAD(s.id % 100, 2, '0')),
  IF(s.kind = 'quick', '快速消费单据', CONCAT(IF(s.kind = 'exchange', '兑换', ''), l.name, IF(l.parts > 1, '等多个商品', ''))),
  IF(s.kind = 'suspended', 2, 1), s.coupon, -LEAST(s.points, 0), CASE s.kind WHEN 'exchange' THEN 0 WHEN 'quick' THEN s.due ELSE s.money END, s.money,
  IF(s.kind = 'exchange', s.money, s.reduce), IF(s.pay_id = 8, 0, s.due), IF(s.pay_id = 8, s.due, 0), l.profit, l.services, l.goods,
  IF(s.kind = 'quick', 0, s.money - l.profit), l.number, s.pay_id, IF(s.kind = 'exchange', 1, 2),
  IF(store.pick('remark', s.id, 40), '', ELT(1 + store.pick('what', s.id, 4), '老顾客', '自带发票抬头', '下次一起结算积分', '朋友介绍')),
  IFNULL(m.sex, 0), GREATEST(s.points, 0), s.at, s.at
FROM sale s
JOIN (SELECT order_id, COUNT(*) parts, SUM(product_number) number, SUM(profit_money) profit, SUM(IF(product_type = 2, product_money, 0)) services,
  SUM(IF(product_type = 1, product_money, 0)) goods, SUBSTRING_INDEX(GROUP_CONCAT(product_name ORDER BY id SEPARATOR '\n'), '\n', 1) name
  FROM kt_order_product_info GROUP BY order_id) l ON l.order_id = s.id
JOIN cashier c ON c.store_id = s.store_id AND c.n = store.pick('till', s.id, 2)
LEFT JOIN store.kt_member m ON m.id = s.member_id
ORDER BY s.id;

INSERT INTO kt_order_recharge (id, company_id, store_id, member_id, employee_id, order_number, recharge_money, give_money, give_score, arrive_money,
  pay_money, pay_id, editor_time, createtime)
SELECT r.id, r.company_id, r.store_id, r.member_id, c.id, CONCAT('CZ', FROM_UNIXTIME(r.at, '%Y%m%d%H%i%s'), LPAD(r.id % 100, 2, '0')), r.money, r.give,
  IF(k.many_recharge, ROUND(r.money / k.many_recharge), 0), r.money + r.give, r.money, ELT(1 + store.pick('recharge', r.id, 6), 4, 4, 4, 5, 6, 2), r.at, r.at
FROM recharge r JOIN store.kt_config k ON k.company_id = r.company_id
JOIN cashier c ON c.store_id = r.store_id AND c.n = store.pick('till', r.id, 2)
ORDER BY r.id;

-- Coupons: those used above, and some that wait.
INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_status, coupon_condition, coupon_money, end_time)
SELECT company_id, member_id, 2, coupon * 10, coupon, FROM_UNIXTIME(at + 86400 * (3 + id % 60), '%Y-%m-%d') FROM sale WHERE coupon ORDER BY id;
UPDATE kt_order_product o JOIN (SELECT id, ROW_NUMBER() OVER (ORDER BY id) n FROM sale WHERE coupon) s ON s.id = o.id SET o.coupon_id = s.n;
INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time)
SELECT company_id, id, ELT(1 + (id + seq) % 3, 100, 200, 500), ELT(1 + (id + seq) % 3, 10, 20, 60), CURDATE() + INTERVAL 10 + store.pick('until', id, 80) DAY
FROM person JOIN seq_0_to_1 WHERE store.pick('waits', id + seq, 5) = 0 ORDER BY id, seq;

-- A service that a member buys becomes a count card. The first use is mostly at once, the others follow.
INSERT INTO store.kt_member_card (company_id, store_id, member_id, product_id, order_id, all_count, surplus_count, card_name, card_money, expire_time, editor_time, createtime)
SELECT s.company_id, s.store_id, s.member_id, l.product_id, s.id, l.product_number, l.product_number, l.product_name, l.product_price, l.expire_time, s.at, s.at
FROM sale s JOIN kt_order_product_info l ON l.order_id = s.id WHERE s.kind = 'sale' AND s.member_id AND l.product_type = 2 ORDER BY l.id;

CREATE TEMPORARY TABLE card_use AS
SELECT DENSE_RANK() OVER (ORDER BY at, order_id) consume_id, u.* FROM (
  SELECT c.id card_id, c.order_id, seq nth, p.left_at, c.expire_time, IF(seq = 1, LEAST(@now, s.at + 900 + store.pick('wait', s.id, 1800)),
    store.moment(s.days - (seq - 1) * (10 + store.pick('every', s.id, 30)), store.pick('hour', s.id + seq, 100) / 100)) at
  FROM store.kt_member_card c JOIN sale s ON s.id = c.order_id JOIN person p ON p.id = s.member_id JOIN seq_1_to_10 ON seq <= c.all_count
  WHERE IF(seq = 1, s.days > 20 OR store.pick('later', s.id, 8), s.days > (seq - 1) * (10 + store.pick('every', s.id, 30)))) u
WHERE at <= @now AND at < left_at AND FROM_UNIXTIME(at, '%Y-%m-%d') <= expire_time;

INSERT INTO kt_order_consume_card_detail (card_name, count, order_id, card_id, product_id, card_money, order_money, surplus_count, total_count, createtime)
SELECT c.card_name, 1, u.consume_id, c.id, c.product_id, c.card_money, c.card_money, c.all_count - u.nth, c.all_count, u.at
FROM card_use u JOIN store.kt_member_card c ON c.id = u.card_id ORDER BY u.consume_id, c.id;

INSERT INTO kt_order_consume_card (id, company_id, store_id, member_id, employee_id, order_number, order_money, order_name, use_count, editor_time, createtime)
SELECT u.consume_id, c.company_id, c.store_id, c.member_id, k.id, CONCAT('CK', FROM_UNIXTIME(u.at, '%Y%m%d%H%i%s'), LPAD(u.consume_id % 100, 2, '0')),
  SUM(c.card_money), CONCAT(SUBSTRING_INDEX(GROUP_CONCAT(c.card_name ORDER BY c.id SEPARATOR '\n'), '\n', 1), IF(COUNT(*) > 1, '等', '')), COUNT(*), u.at, u.at
FROM card_use u JOIN store.kt_member_card c ON c.id = u.card_id JOIN cashier k ON k.store_id = c.store_id AND k.n = store.pick('till', u.consume_id, 2)
GROUP BY u.consume_id;

UPDATE store.kt_member_card c JOIN (SELECT card_id, COUNT(*) uses FROM card_use GROUP BY card_id) u ON u.card_id = c.id
SET c.use_count = u.uses, c.surplus_count = c.all_count - u.uses;

-- The commissions on the documents.
CREATE TEMPORARY TABLE worker AS
SELECT store_id, role_id, ROW_NUMBER() OVER (PARTITION BY store_id ORDER BY id) - 1 n, COUNT(*) OVER (PARTITION BY store_id) workers, id
FROM store.kt_employee WHERE role_id > 3 AND deletetime IS NULL;

INSERT INTO kt_order_product_percent (product_name, employee_id, product_money, company_id, store_id, order_id, product_id, member_id, product_type,
  product_number, percent_point, percent_money, is_appoint, status, editor_time, createtime)
SELECT l.product_name, w.id, l.product_money, l.company_id, l.store_id, l.order_id, l.product_id, s.member_id, l.product_type, l.product_number,
  IF(r.type = 1, IF(asked, r.appoint_percent, r.non_appoint_percent), 0),
  IF(r.type = 1, l.product_money * IF(asked, r.appoint_percent, r.non_appoint_percent) / 100, IF(asked, r.appoint_money, r.non_appoint_money)),
  IF(asked, 1, 2), IF(s.kind = 'suspended', 2, 1), s.at, s.at
FROM (SELECT *, store.pick('asked', id, 3) = 0 asked FROM kt_order_product_info) l
JOIN sale s ON s.id = l.order_id AND s.kind <> 'exchange'
JOIN worker w ON w.store_id = l.store_id AND w.n = store.pick('worker', l.order_id, w.workers)
JOIN store.kt_product_role_percent r ON r.id = (SELECT id FROM store.kt_product_role_percent WHERE company_id = l.company_id
  AND product_id IN (0, l.product_id) AND role_id = w.role_id AND product_type = l.product_type ORDER BY product_id DESC LIMIT 1)
WHERE store.pick('earns', l.id, 5) ORDER BY l.id;

INSERT INTO kt_order_consume_card_percent (employee_id, percent_money, consume_name, company_id, store_id, order_id, member_id, product_id, consume_money,
  consume_number, percent_point, createtime)
SELECT w.id, IF(r.type = 1, d.order_money * r.non_appoint_percent / 100, r.non_appoint_money * d.count), d.card_name, o.company_id, o.store_id, o.id,
  o.member_id, d.product_id, d.order_money, d.count, IF(r.type = 1, r.non_appoint_percent, 0), d.createtime
FROM kt_order_consume_card_detail d JOIN kt_order_consume_card o ON o.id = d.order_id
JOIN worker w ON w.store_id = o.store_id AND w.n = store.pick('worker', o.id, w.workers)
JOIN store.kt_product_role_percent r ON r.company_id = o.company_id AND r.product_id = 0 AND r.role_id = w.role_id AND r.product_type = 3
ORDER BY d.id;

-- Points, one row a movement.
INSERT INTO kt_member_score_record (company_id, store_id, employee_id, member_id, order_id, score_count, score_name, score_status, record_status, createtime)
SELECT company_id, store_id, 0, member_id, id, IF(pay_id = 9, use_score, give_score), IF(pay_id = 9, order_name, '消费送积分'), IF(pay_id = 9, 2, 1),
  IF(pay_id = 9, 0, 1), createtime FROM kt_order_product WHERE member_id AND order_status = 1
UNION ALL
SELECT o.company_id, o.store_id, 0, o.member_id, o.id, o.give_score, '充值送积分', 1, 2, o.createtime
FROM kt_order_recharge o JOIN store.kt_config c ON c.company_id = o.company_id AND c.many_recharge > 0
UNION ALL
SELECT p.company_id, p.store_id, c.id, p.id, 0, 50, '人工赠送积分', 1, 3, store.moment(1 + p.id % 30, p.id % 90 / 100)
FROM person p JOIN cashier c ON c.store_id = p.store_id AND c.n = 0 WHERE store.pick('gift', p.id, 20) = 0 AND p.joined < @today - 86400 * 31 AND p.left_at > @now
ORDER BY 10, 4, 5, 7;

-- What the documents leave of each member.
UPDATE store.kt_member m
LEFT JOIN (SELECT member_id, SUM(pay_money + use_balance) pay, SUM(use_balance) balance, MAX(createtime) at
  FROM kt_order_product WHERE order_status = 1 GROUP BY member_id) o ON o.member_id = m.id
LEFT JOIN (SELECT member_id, SUM(recharge_money) money, SUM(give_money) give, MAX(createtime) at FROM kt_order_recharge GROUP BY member_id) r ON r.member_id = m.id
LEFT JOIN (SELECT member_id, SUM(IF(record_status, score_count, 0)) given, SUM(IF(record_status, 0, score_count)) used, MAX(createtime) at
  FROM kt_member_score_record GROUP BY member_id) s ON s.member_id = m.id
SET m.total_pay = IFNULL(o.pay, 0), m.use_money = IFNULL(o.balance, 0), m.all_money = IFNULL(r.money, 0), m.give_money = IFNULL(r.give, 0),
  m.all_score = IFNULL(s.given, 0), m.use_score = IFNULL(s.used, 0),
  m.last_consume = NULLIF(GREATEST(IFNULL(o.at, ''), IFNULL(r.at, ''), IFNULL(s.at, '')), ''),
  m.level_id = IF(m.company_id = 1, CASE WHEN r.money >= 6000 THEN 4 WHEN r.money >= 3000 THEN 3 WHEN r.money >= 1500 THEN 2 WHEN r.money THEN 1 ELSE 0 END,
    CASE WHEN r.money >= 3000 THEN 6 WHEN r.money THEN 5 ELSE 0 END);
UPDATE store.kt_member SET stay_money = all_money + give_money - use_money, stay_score = all_score - use_score;

INSERT INTO kt_order_recharge_percent (employee_id, percent_point, percent_money, company_id, store_id, order_id, member_id, level_id, recharge_money, editor_time, createtime)
SELECT w.id, IF(r.type = 1, r.non_appoint_percent, 0), IF(r.type = 1, o.recharge_money * r.non_appoint_percent / 100, r.non_appoint_money),
  o.company_id, o.store_id, o.id, o.member_id, m.level_id, o.recharge_money, o.createtime, o.createtime
FROM kt_order_recharge o JOIN store.kt_member m ON m.id = o.member_id JOIN worker w ON w.store_id = o.store_id AND w.n = store.pick('worker', o.id, w.workers)
JOIN store.kt_recharge_role_percent r ON r.company_id = o.company_id
WHERE store.pick('earns', o.id, 5) ORDER BY o.id;

INSERT INTO kt_member_follow_record (company_id, store_id, employee_id, member_id, content, createtime)
SELECT p.company_id, p.store_id, w.id, p.id, IF(p.company_id = 1,
    ELT(1 + store.pick('note', p.id + seq, 8), '对香味敏感，护理时用无香产品。', '喜欢周六上午来，提前一天电话确认。', '想把头发留长，两个月后再烫。', '皮肤偏干，建议每两周做一次补水。',
      '介绍了新到的护肤套装，下次来试用。', '上次等待时间较长，已致歉并赠送小样。', '生日当天想带朋友一起来做护理。', '肩颈不适，按摩力度要轻一些。'),
    ELT(1 + store.pick('note', p.id + seq, 6), '提醒下月保养，约在月初。', '前轮磨损明显，建议三个月内更换。', '刹车有异响，已检查，无安全问题。', '客户要求只用全合成机油。',
      '车险下月到期，代问续保。', '内饰为浅色皮革，清洗时注意。')),
  store.moment(1 + store.pick('noted', p.id * 3 + seq, 60), store.pick('noted', p.id + seq, 90) / 100)
FROM person p JOIN seq_1_to_2 JOIN worker w ON w.store_id = p.store_id AND w.n = store.pick('worker', p.id, w.workers)
WHERE store.pick('talk', p.id * 3 + seq, 5) = 0 AND p.joined < @today - 86400 * 61 ORDER BY 6, 4, 5;

-- Bookings: those to come (1) and those that came (2).
INSERT INTO store.kt_appointment (company_id, store_id, status, username, phone, product_name, appointment_time, start_time, end_time, employee_id, appointment_type, remark)
SELECT m.company_id, m.store_id, IF(m.n <= 6, 1, 2), m.username, m.phone, p.product_name, CURDATE() + INTERVAL IF(m.n <= 6, m.n DIV 2, 6 - m.n) DAY,
  CONCAT(LPAD(10 + m.n % 9, 2, '0'), IF(m.n % 2, ':00', ':30')), CONCAT(LPAD(11 + m.n % 9, 2, '0'), IF(m.n % 2, ':00', ':30')), w.id, 1 + m.n % 2,
  IF(m.n % 4, '', '请提前准备')
FROM (SELECT *, ROW_NUMBER() OVER (PARTITION BY store_id ORDER BY store.pick('books', id, 9999), id) n FROM store.kt_member WHERE last_consume > @today - 86400 * 50) m
JOIN choice c ON c.company_id = m.company_id AND c.product_type = 2 AND c.n = 1 + store.pick('booked', m.id, 12)
JOIN kt_product p ON p.id = c.id
JOIN worker w ON w.store_id = m.store_id AND w.n = m.id % w.workers
WHERE m.n <= 20 ORDER BY 2, 7, 8, m.id;

DROP FUNCTION store.pick;
DROP FUNCTION store.moment;
