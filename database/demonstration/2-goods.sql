-- What the companies sell, and what they have in stock.

USE store2;

INSERT INTO kt_product_sort (id, company_id, name) VALUES
  (1, 1, '美发项目'), (2, 1, '美容项目'), (3, 1, '身体护理'), (4, 1, '美甲美睫'), (5, 1, '洗护用品'), (6, 1, '护肤用品'),
  (7, 1, '沐浴身体'), (8, 1, '美甲用品'), (9, 1, '造型工具'),
  (10, 2, '洗车美容'), (11, 2, '保养维修'), (12, 2, '机油'), (13, 2, '滤芯'), (14, 2, '轮胎'), (15, 2, '车品');

CREATE TEMPORARY TABLE item (
  n int AUTO_INCREMENT PRIMARY KEY, sort_id int, name varchar(100), format varchar(30), unit varchar(10), price int, days int DEFAULT 0
);

-- Services, the most wanted first.
INSERT INTO item (sort_id, name, unit, price, days) VALUES
  (1, '洗剪吹', '次', 68, 365), (1, '男士剪发', '次', 48, 365), (1, '洗吹造型', '次', 38, 180), (2, '面部深层清洁', '次', 128, 180),
  (2, '补水保湿护理', '次', 168, 180), (3, '肩颈舒缓', '次', 138, 365), (1, '女士剪发', '次', 88, 365), (4, '单色美甲', '次', 98, 180),
  (1, '头皮清洁护理', '次', 118, 180), (2, '眼部护理', '次', 98, 180), (1, '儿童剪发', '次', 35, 365), (4, '手部护理', '次', 78, 180),
  (1, '精油护发', '次', 158, 180), (3, '足部护理', '次', 118, 365), (2, '舒敏修护', '次', 198, 180), (3, '背部护理', '次', 168, 365),
  (4, '法式美甲', '次', 158, 180), (4, '睫毛嫁接', '次', 198, 90), (1, '刘海修剪', '次', 15, 365), (2, '祛黑头', '次', 58, 180),
  (1, '短发烫发', '次', 298, 0), (1, '长发烫发', '次', 398, 0), (1, '时尚染发', '次', 358, 0), (1, '补染发根', '次', 198, 0),
  (1, '柔顺拉直', '次', 458, 0), (2, '紧致提升护理', '次', 298, 180), (2, '胶原蛋白护理', '次', 268, 180), (2, '美白淡斑护理', '次', 328, 180),
  (3, '全身精油护理', '次', 268, 365), (3, '热石护理', '次', 238, 365), (3, '腹部暖养', '次', 168, 365), (4, '彩绘美甲', '次', 218, 180),
  (4, '卸甲', '次', 30, 180), (4, '睫毛卸除', '次', 40, 90), (1, '新娘盘发', '次', 388, 0), (1, '晚宴造型', '次', 258, 0),
  (2, '修眉', '次', 25, 365), (2, '妆面设计', '次', 188, 0), (3, '头部舒压', '次', 98, 365), (4, '足部美甲', '次', 138, 180),
  (10, '标准洗车', '次', 35, 365), (10, '精致洗车', '次', 68, 365), (11, '更换机油工时', '次', 50, 0), (10, '内饰清洁', '次', 168, 180),
  (11, '四轮定位', '次', 128, 180), (10, '漆面打蜡', '次', 158, 180), (11, '轮胎动平衡', '次', 40, 180), (10, '空调清洗', '次', 128, 180),
  (11, '补胎', '次', 30, 0), (10, '发动机舱清洗', '次', 98, 180), (10, '玻璃镀膜', '次', 188, 180), (11, '更换刹车片工时', '次', 120, 0),
  (10, '漆面抛光', '次', 398, 0), (11, '更换轮胎工时', '次', 30, 0), (11, '刹车油更换', '次', 160, 0), (11, '防冻液更换', '次', 180, 0),
  (10, '漆面镀晶', '次', 1280, 0), (11, '节气门清洗', '次', 150, 0), (11, '年检代办', '次', 200, 0), (10, '皮革养护', '次', 268, 180),
  (11, '全车检测', '次', 80, 0), (11, '更换电瓶工时', '次', 50, 0), (10, '大灯翻新', '次', 220, 0), (10, '车内除味', '次', 88, 180),
  (11, '变速箱养护', '次', 480, 0), (11, '底盘装甲', '次', 680, 0);

-- Goods come in series.
INSERT INTO item (sort_id, name, format, unit, price)
SELECT 5, CONCAT(a.name, b.name), b.format, b.unit, b.price + a.more
FROM (SELECT 1 n, '氨基酸' name, 0 more UNION ALL SELECT 2, '生姜', -10 UNION ALL SELECT 3, '茶树', 0 UNION ALL SELECT 4, '山茶花', 20
  UNION ALL SELECT 5, '何首乌', 10 UNION ALL SELECT 6, '玫瑰', 30) a
JOIN (SELECT 1 n, '洗发水' name, '500ml' format, '瓶' unit, 88 price UNION ALL SELECT 2, '护发素', '500ml', '瓶', 78
  UNION ALL SELECT 3, '发膜', '300g', '罐', 128 UNION ALL SELECT 4, '护发精油', '80ml', '瓶', 98
  UNION ALL SELECT 5, '头皮精华', '60ml', '支', 168) b ORDER BY a.n, b.n;
INSERT INTO item (sort_id, name, format, unit, price)
SELECT 6, CONCAT(a.name, b.name), b.format, b.unit, b.price + a.more
FROM (SELECT 1 n, '玻尿酸' name, 0 more UNION ALL SELECT 2, '积雪草', 10 UNION ALL SELECT 3, '烟酰胺', 20 UNION ALL SELECT 4, '绿茶', -10
  UNION ALL SELECT 5, '樱花', 0 UNION ALL SELECT 6, '牛油果', 10 UNION ALL SELECT 7, '珍珠', 60) a
JOIN (SELECT 1 n, '洁面乳' name, '120g' format, '支' unit, 88 price UNION ALL SELECT 2, '爽肤水', '200ml', '瓶', 118
  UNION ALL SELECT 3, '乳液', '120ml', '瓶', 138 UNION ALL SELECT 4, '精华液', '30ml', '瓶', 238 UNION ALL SELECT 5, '面霜', '50g', '罐', 198
  UNION ALL SELECT 6, '面膜', '5片装', '盒', 98 UNION ALL SELECT 7, '眼霜', '20g', '支', 218) b ORDER BY a.n, b.n;
INSERT INTO item (sort_id, name, format, unit, price)
SELECT 7, CONCAT(a.name, b.name), b.format, b.unit, b.price
FROM (SELECT 1 n, '白茶' name UNION ALL SELECT 2, '薰衣草' UNION ALL SELECT 3, '椰子' UNION ALL SELECT 4, '柑橘') a
JOIN (SELECT 1 n, '沐浴露' name, '400ml' format, '瓶' unit, 68 price UNION ALL SELECT 2, '身体乳', '250ml', '瓶', 88
  UNION ALL SELECT 3, '护手霜', '50g', '支', 35 UNION ALL SELECT 4, '磨砂膏', '200g', '罐', 78 UNION ALL SELECT 5, '手工皂', '100g', '块', 28) b
ORDER BY a.n, b.n;
INSERT INTO item (sort_id, name, format, unit, price)
SELECT 8, CONCAT('指甲油 ', a.name), '10ml', '瓶', 29
FROM (SELECT 1 n, '豆沙色' name UNION ALL SELECT 2, '奶茶色' UNION ALL SELECT 3, '酒红色' UNION ALL SELECT 4, '裸粉色' UNION ALL SELECT 5, '雾霾蓝'
  UNION ALL SELECT 6, '橄榄绿' UNION ALL SELECT 7, '珊瑚橘' UNION ALL SELECT 8, '香槟金' UNION ALL SELECT 9, '葡萄紫' UNION ALL SELECT 10, '焦糖色') a
ORDER BY a.n;
INSERT INTO item (sort_id, name, format, unit, price) VALUES
  (8, '卸甲巾', '50片', '包', 15), (8, '护甲油', '10ml', '瓶', 39), (9, '宽齿木梳', '20cm', '把', 45), (9, '气垫按摩梳', '24cm', '把', 59),
  (9, '发蜡', '80g', '罐', 68), (9, '定型喷雾', '250ml', '瓶', 58), (9, '蓬松粉', '10g', '瓶', 49), (9, '卷发棒', '28mm', '把', 199),
  (9, '负离子吹风机', '1600W', '台', 399), (9, '发夹套装', '6只装', '套', 19), (9, '洗发刷', '硅胶', '个', 22), (9, '化妆棉', '200片', '包', 18);

INSERT INTO item (sort_id, name, format, unit, price)
SELECT 12, CONCAT(a.name, '机油 ', b.name), c.name, '桶', ROUND(a.price * c.n * IF(c.n = 4, 0.9, 1)) - 1
FROM (SELECT 1 n, '矿物' name, 40 price UNION ALL SELECT 2, '半合成', 60 UNION ALL SELECT 3, '全合成', 95) a
JOIN (SELECT '0W-20' name UNION ALL SELECT '5W-30' UNION ALL SELECT '5W-40' UNION ALL SELECT '10W-40') b
JOIN (SELECT 1 n, '1L' name UNION ALL SELECT 4, '4L') c ORDER BY a.n, b.name, c.n;
INSERT INTO item (sort_id, name, format, unit, price)
SELECT 13, a.name, b.name, '个', a.price + b.n * 10
FROM (SELECT 1 n, '机油滤芯' name, 25 price UNION ALL SELECT 2, '空气滤芯', 45 UNION ALL SELECT 3, '空调滤芯', 55 UNION ALL SELECT 4, '燃油滤芯', 75) a
JOIN (SELECT 0 n, '小型轿车' name UNION ALL SELECT 1, '中型轿车' UNION ALL SELECT 2, '越野车' UNION ALL SELECT 3, '商务车') b ORDER BY a.n, b.n;
INSERT INTO item (sort_id, name, format, unit, price)
SELECT 14, CONCAT(IF(b.n, '静音', '耐磨'), '轮胎'), a.name, '条', a.price + b.n * 80
FROM (SELECT '185/60R15' name, 298 price UNION ALL SELECT '195/65R15', 328 UNION ALL SELECT '205/55R16', 388 UNION ALL SELECT '215/55R17', 498
  UNION ALL SELECT '225/60R18', 628) a JOIN (SELECT 0 n UNION ALL SELECT 1) b ORDER BY b.n, a.name;
INSERT INTO item (sort_id, name, format, unit, price) VALUES
  (15, '玻璃水', '2L', '桶', 15), (15, '防冻玻璃水', '2L', '桶', 22), (15, '固体车蜡', '200g', '盒', 88), (15, '洗车液', '1L', '瓶', 35),
  (15, '洗车毛巾', '60×40cm', '条', 19), (15, '雨刮器 20寸', '单支', '支', 45), (15, '雨刮器 24寸', '单支', '支', 55), (15, '车载香薰 海洋', '8ml', '瓶', 39),
  (15, '车载香薰 檀香', '8ml', '瓶', 39), (15, '车载香薰 柠檬', '8ml', '瓶', 39), (15, '手机支架', '磁吸', '个', 49), (15, '遮阳挡', '通用', '片', 39),
  (15, '全包围脚垫', '5座', '套', 368), (15, '方向盘套', '38cm', '个', 89), (15, '车载充气泵', '12V', '台', 199), (15, '应急启动电源', '12V', '台', 359),
  (15, '蓄电池', '60Ah', '个', 480), (15, '刹车片', '前轮', '套', 260), (15, '灭火器', '1kg', '个', 49), (15, '反光三角牌', '折叠', '个', 25);

-- Goods carry a code from the range for use inside a shop, with its check digit; services a short one.
INSERT INTO kt_product (id, company_id, store_id, employee_id, sort_id, product_name, bar_code, product_type, buy_price,
  member_price, retail_price, product_format, product_unit, expire_day, is_convert, convert_point, is_stock, sort, editor_time, createtime)
SELECT n, company, IF(company = 2, 3, IF(service OR n % 5, 1, 2)), IF(company = 2, 13, IF(service OR n % 5, 1, 9)), sort_id, name,
  IF(service, CONCAT(IF(company = 1, 'M', 'Q'), LPAD(n, 3, '0')), CONCAT(code, (SELECT (10 - SUM(SUBSTR(code, seq, 1) * IF(seq % 2, 1, 3)) % 10) % 10 FROM seq_1_to_12))),
  IF(service, 2, 1), ROUND(price * IF(service, 0.12, 0.48)), CEIL(price * 0.9), price, IFNULL(format, ' '), unit, days,
  IF(price < 100 AND pick = 0, 1, 2), IF(price < 100 AND pick = 0, price * 2, 0), IF(service, 2, 1), IF(service, 200 - n, 100),
  @today - 86400 * 368, @today - 86400 * 368
FROM (SELECT *, IF(sort_id >= 10, 2, 1) company, unit = '次' service, CONCAT('2', IF(sort_id >= 10, 2, 1), LPAD(n * 37, 10, '0')) code,
  store.pick('convert', n, 4) pick FROM item) i;

INSERT INTO kt_product_stock (company_id, store_id, product_id, stock)
SELECT p.company_id, s.id, p.id, IF(store.pick('low', p.id * 3 + s.id, 16) = 0, store.pick('stock', p.id, 6), 8 + store.pick('stock', p.id * 3 + s.id, 60))
FROM kt_product p JOIN store.kt_store s ON p.company_id = IF(s.id = 3, 2, 1)
WHERE p.product_type = 1 ORDER BY s.id, p.id;

-- Some services pay their own commission.
INSERT INTO store.kt_product_role_percent (company_id, product_id, role_id, product_type, type, appoint_percent,
  non_appoint_percent, appoint_money, non_appoint_money)
SELECT p.company_id, p.id, r.role_id, 2, r.type, r.share, r.share - 5, r.sum, r.sum / 2
FROM kt_product p
JOIN (SELECT 1 sort_id, 4 role_id, 1 type, 20 share, 0 sum UNION ALL SELECT 2, 5, 2, 0, 60 UNION ALL SELECT 10, 6, 2, 0, 80) r ON r.sort_id = p.sort_id
WHERE p.product_type = 2 AND p.retail_price >= 298 ORDER BY p.id;
