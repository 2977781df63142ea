/**
 * One place a line, indented below the place that contains it: id, name, and Latin name with "'" between syllables.
 * Travel destinations also have latitude, longitude and perhaps an airport code. A time zone also applies to all places
 * below it.
 */
export const placeLines = `
1814991 中国 zhong'guo Asia/Shanghai
 2038349 北京 bei'jing 39.91 116.40 PEK
 1796231 上海 shang'hai 31.22 121.46 SHA
 1792943 天津 tian'jin 39.14 117.18 TSN
 1814905 重庆 chong'qing 29.56 106.55 CKG
 1809935 广东省 guang'dong
  1809857 广州 guang'zhou 23.12 113.25 CAN
  1795563 深圳 shen'zhen 22.55 114.07 SZX
  1790437 珠海 zhu'hai 22.28 113.57 ZUH
  1812545 东莞 dong'guan 23.02 113.75
  1811103 佛山 fo'shan 23.03 113.12 FUO
  1806776 惠州 hui'zhou 23.11 114.42 HUZ
  1782869 中山 zhong'shan 22.52 113.38
  1795940 汕头 shan'tou 23.36 116.68 SWA
  1795874 韶关 shao'guan 24.80 113.58 HSC
  1795632 汕尾 shan'wei 22.78 115.35
  1784990 湛江 zhan'jiang 21.23 110.39 ZHA
 1806260 江苏省 jiang'su
  1799962 南京 nan'jing 32.06 118.79 NKG
  1886760 苏州 su'zhou 31.30 120.59
   1785623 昆山 kun'shan 31.38 120.95
   1793700 太仓 tai'cang 31.45 121.10
  1790923 无锡 wu'xi 31.57 120.29 WUX
  1815456 常州 chang'zhou 31.77 119.95 CZX
  1799722 南通 nan'tong 32.03 120.87 NTG
  1787227 扬州 yang'zhou 32.40 119.44 YTY
  1787746 盐城 yan'cheng 33.36 120.16 YNZ
  1787837 徐州 xu'zhou 34.18 117.16 XUZ
  1793732 宿迁 su'qian 33.93 118.28
 1784764 浙江省 zhe'jiang
  1808925 杭州 hang'zhou 30.29 120.16 HGH
  1799397 宁波 ning'bo 29.87 121.55 NGB
  1791388 温州 wen'zhou 28.00 120.67 WNZ
  1795855 绍兴 shao'xing 30.00 120.58
  1805953 嘉兴 jia'xing 30.75 120.75
  1805528 金华 jin'hua 29.11 119.65
   1786746 义乌 yi'wu 29.32 120.08 YIW
  1793885 台州 tai'zhou 28.66 121.42 HYN
 1794299 四川省 si'chuan
  1815285 成都 cheng'du 30.67 104.07 CTU
  1800146 绵阳 mian'yang 31.47 104.68 MIG
  1793424 遂宁 sui'ning 30.51 105.57
  1786770 宜宾 yi'bin 28.77 104.62 YBP
  1803560 乐山 le'shan 29.56 103.76
 1806949 湖北省 hu'bei
  1791243 武汉 wu'han 30.58 114.27 WUH
  1786764 宜昌 yi'chang 30.71 111.28 YIH
  1790587 襄阳 xiang'yang 32.04 112.14 XFN
  1794903 十堰 shi'yan 32.65 110.78 WDS
 1806691 湖南省 hu'nan
  1815577 长沙 chang'sha 28.20 112.97 CSX
  1783763 株洲 zhu'zhou 27.83 113.15
  1795842 邵阳 shao'yang 27.24 111.47 WGN
  1815059 张家界 zhang'jia'jie 29.13 110.48 DYG
 1796480 陕西省 shan'xi
  1790630 西安 xi'an 34.26 108.94 XIY
  1787331 延安 yan'an 36.59 109.49 ENY
  1795919 商洛 shang'luo 33.87 109.93
 1796328 山东省 shan'dong
  1805753 济南 ji'nan 36.67 117.00 TNA
  1797929 青岛 qing'dao 36.07 120.38 TAO
  1787093 烟台 yan'tai 37.46 121.45 YNT
  1791673 潍坊 wei'fang 36.71 119.10 WEF
  1805518 济宁 ji'ning 35.41 116.58 JNG
 1808520 河南省 he'nan
  1784658 郑州 zheng'zhou 34.75 113.65 CGO
  1801792 洛阳 luo'yang 34.68 112.45 LYA
  1804879 开封 kai'feng 34.79 114.35
  1795873 商丘 shang'qiu 34.45 115.65
 1818058 安徽省 an'hui
  1808722 合肥 he'fei 31.86 117.28 HFE
  1791236 芜湖 wu'hu 31.34 118.38 WHA
  1793724 宿州 su'zhou 33.64 116.98
  1810458 黄山 huang'shan 29.71 118.32 TXN
 1811017 福建省 fu'jian
  1810821 福州 fu'zhou 26.06 119.31 FOC
  1790645 厦门 xia'men 24.48 118.09 XMN
  1797132 泉州 quan'zhou 24.91 118.59 JJN
  1797873 三明 san'ming 26.25 117.62 SQJ
 1806222 江西省 jiang'xi
  1800163 南昌 nan'chang 28.68 115.88 KHN
  1805540 九江 jiu'jiang 29.70 115.99 JIU
  1787858 上饶 shang'rao 28.45 117.94 SQD
 1785694 云南省 yun'nan
  1804651 昆明 kun'ming 25.04 102.72 KMG
  1814093 大理 da'li 25.59 100.23 DLU
  1802468 丽江 li'jiang 26.87 100.23 LJG
 1809445 贵州省 gui'zhou
  1809461 贵阳 gui'yang 26.58 106.72 KWE
  1785036 遵义 zun'yi 27.69 106.91 ZYI
 1809867 广西壮族自治区 guang'xi
  1799869 南宁 nan'ning 22.82 108.32 NNG
  1809498 桂林 gui'lin 25.28 110.29 KWL
 1809054 海南省 hai'nan
  1809078 海口 hai'kou 20.05 110.34 HAK
  1796556 三亚 san'ya 18.24 109.51 SYX
 1808773 河北省 he'bei
  1795270 石家庄 shi'jia'zhuang 38.04 114.48 SJW
  1816971 保定 bao'ding 38.85 115.49
  1793346 唐山 tang'shan 39.63 118.18 TVS
  1797595 秦皇岛 qin'huang'dao 39.93 119.59 BPE
 1795912 山西省 shan'xi
  1793511 太原 tai'yuan 37.87 112.56 TYN
  1814087 大同 da'tong 40.09 113.29 DAT
  1795196 朔州 shuo'zhou 39.32 112.42
 2036115 辽宁省 liao'ning
  2034937 沈阳 shen'yang 41.79 123.43 SHE
  1814068 大连 da'lian 38.91 121.60 DLC
  2038632 鞍山 an'shan 41.12 122.99 AOG
 2036500 吉林省 ji'lin
  2038180 长春 chang'chun 43.88 125.32 CGQ
  2034655 松原 song'yuan 45.13 124.83 YSQ
 2036965 黑龙江省 hei'long'jiang
  2037013 哈尔滨 ha'er'bin 45.75 126.65 HRB
  2034440 绥化 sui'hua 46.64 126.99
 2035607 内蒙古自治区 nei'meng'gu
  2036892 呼和浩特 hu'he'hao'te 40.81 111.65 HET
  1783621 鄂尔多斯 e'er'duo'si 39.61 109.78 DSN
 1810676 甘肃省 gan'su
  1804430 兰州 lan'zhou 36.06 103.79 LHW
 1280239 青海省 qing'hai
  1788852 西宁 xi'ning 36.62 101.77 XNN
 1799355 宁夏回族自治区 ning'xia
  1786657 银川 yin'chuan 38.47 106.27 INC
 1529047 新疆维吾尔自治区 xin'jiang
  1529102 乌鲁木齐 wu'lu'mu'qi 43.80 87.60 URC
  1529195 石河子 shi'he'zi 44.30 86.04
 1279685 西藏自治区 xi'zang
  1280737 拉萨 la'sa 29.65 91.10 LXA
 800000921 香港 Hong'Kong 22.28 114.16 HKG
 800000922 澳门 Macao 22.20 113.55 MFM
 800000901 台湾 Taiwan
  800000902 台北 Taipei 25.03 121.57 TPE
  800000903 高雄 Kaohsiung 22.63 120.30 KHH
1733045 马来西亚 Malaysia Asia/Kuala_Lumpur
 1735161 吉隆坡 Kuala'Lumpur 3.14 101.69 KUL
1880251 新加坡 Singapore Asia/Singapore
 1880252 新加坡 Singapore 1.29 103.85 SIN
1605651 泰国 Thailand Asia/Bangkok
 1609348 曼谷 Bangkok 13.75 100.50 BKK
 1151254 普吉 Phuket 7.89 98.40 HKT
 1153671 清迈 Chiang'Mai 18.79 98.98 CNX
2077456 澳大利亚 Australia Australia/Sydney
 2147714 悉尼 Sydney -33.87 151.21 SYD
 2158177 墨尔本 Melbourne -37.81 144.96 MEL
1861060 日本 Japan Asia/Tokyo
 1850147 东京 Tokyo 35.69 139.69 TYO
 1853909 大阪 Osaka 34.69 135.50 OSA
1835841 韩国 South'Korea Asia/Seoul
 1835848 首尔 Seoul 37.57 126.98 SEL
 1838524 釜山 Busan 35.10 129.03 PUS
1694008 菲律宾 Philippines Asia/Manila
 5777855 马尼拉 Manila 14.60 120.98 MNL
1643084 印度尼西亚 Indonesia Asia/Jakarta
 1642911 雅加达 Jakarta -6.21 106.85 CGK
1562822 越南 Vietnam Asia/Ho_Chi_Minh
 1581130 河内 Hanoi 21.02 105.84 HAN
 1566083 胡志明市 Ho'Chi'Minh 10.82 106.63 SGN
1269750 印度 India Asia/Kolkata
 1273294 新德里 New'Delhi 28.61 77.21 DEL
 1275339 孟买 Mumbai 19.07 72.88 BOM
290557 阿联酋 United'Arab'Emirates Asia/Dubai
 292223 迪拜 Dubai 25.26 55.30 DXB
298795 土耳其 Turkey Europe/Istanbul
 745044 伊斯坦布尔 Istanbul 41.01 28.98 IST
3017382 法国 France Europe/Paris
 2968815 巴黎 Paris 48.85 2.35 PAR
 2996944 里昂 Lyon 45.75 4.85 LYS
2635167 英国 United'Kingdom Europe/London
 2643743 伦敦 London 51.51 -0.13 LON
2921044 德国 Germany Europe/Berlin
 2950159 柏林 Berlin 52.52 13.41 BER
 2925533 法兰克福 Frankfurt 50.12 8.68 FRA
 2867714 慕尼黑 Munich 48.14 11.58 MUC
2782113 奥地利 Austria Europe/Vienna
 2761369 维也纳 Vienna 48.21 16.37 VIE
2017370 俄罗斯 Russia Europe/Moscow
 524901 莫斯科 Moscow 55.75 37.62 MOW
6252001 美国 United'States America/New_York
 5128638 纽约州 New'York'State
  5128581 纽约 New'York 40.71 -74.01 NYC
 5332921 加利福尼亚州 California America/Los_Angeles
  5368361 洛杉矶 Los'Angeles 34.05 -118.24 LAX
  5391959 旧金山 San'Francisco 37.77 -122.42 SFO
6251999 加拿大 Canada America/Toronto
 6167865 多伦多 Toronto 43.70 -79.42 YTO`
  .trim()
  .split('\n');
