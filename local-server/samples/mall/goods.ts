/*
 * Turns a table of goods, grouped by kind, into records for the mall. The group's name becomes the
 * first keyword and its position the type, while the sales figure is derived from the price.
 * `cards.ts` finds goods by their exact names, so a renamed item must be renamed there too.
 */
import { samplesOf } from '../../core/database';
import { sampleId } from '../../core/samples';
import { goods } from '../../tables/mall';

const mobile = '请输入接收短信的手机号';
const account = '请输入要开通的手机号';

/**
 * `desc` is the prompt for the number that the buyer enters; goods without a prompt pass
 * `undefined` when `alsoIn` follows. `alsoIn` holds further keywords, separated by commas.
 */
type Sample = [name: string, price: number, icon: string, note: string, desc?: string, alsoIn?: string];

/**
 * The order of the kinds matters: `type` is the position plus one, so 消费类 is 1 and 高端商务 is 4. Add
 * new kinds at the end to keep the existing types.
 */
const kinds: Record<string, Sample[]> = {
  消费类: [
    ['晨屿咖啡中杯兑换券', 1400, 'coffee', '全国门店通用，可兑换任意中杯饮品一杯', undefined, '首页'],
    ['手机话费充值 50 元', 2500, 'smartphone', '支持三大运营商，24 小时内到账', '请输入要充值的手机号'],
    ['邻里超市 100 元购物卡', 5000, 'shopping-basket', '门店与线上商城均可使用，可分次消费', mobile],
    ['麦禾烘焙 6 寸生日蛋糕券（含同城配送与定制贺卡）', 7900, 'cake-slice', '请提前一天预订', mobile],
    ['拾页书店 30 元购书券', 1200, 'book-open', '单笔满 60 元可用，教材除外'],
    ['花间一周鲜花', 3900, 'flower-2', '每周一送达办公室，附赠花瓶一只', mobile],
  ],
  影音类: [
    ['星河视频会员月卡', 950, 'tv', '手机、平板与电脑通用', account, '首页'],
    ['听澜音乐会员季卡', 1900, 'headphones', '无损音质，每月可下载 300 首', account],
    ['光年影城电影通兑券', 2200, 'clapperboard', '可兑换 2D 或 3D 电影票一张', mobile],
    ['枕边有声书月卡', 600, 'podcast', '会员书库免费畅听', account],
    ['云游戏畅玩周卡', 300, 'gamepad-2', '每日可玩 3 小时', account],
    ['城市剧场话剧票', 14000, 'theater', '可选当季任一场次的一等座', mobile],
  ],
  出行类: [
    ['接送机 50 元抵用券', 2300, 'car-taxi-front', '适用于国内主要机场的接送服务', mobile, '首页'],
    ['共享单车骑行月卡', 750, 'bike', '每次骑行前 2 小时免费', account],
    ['加油卡 200 元', 10000, 'fuel', '合作加油站通用', '请输入加油卡绑定的手机号'],
    ['机场停车 24 小时券', 3000, 'square-parking', '限长时停车场使用', mobile],
    ['高铁套餐兑换券', 1800, 'sandwich', '乘车当日送餐到座'],
    ['境外流量 7 天包', 4400, 'wifi', '覆盖 60 个国家和地区', account],
  ],
  高端商务: [
    ['机场高铁贵宾厅单次卡', 6900, 'sofa', '凭当日票证入厅，限本人使用', mobile, '首页,飞机,火车'],
    ['酒店行政房升级券', 9900, 'bed-double', '入住前一天申请，视房态确认', mobile, '酒店'],
    ['快速安检通道年卡', 19900, 'crown', '国内 40 个机场不限次数', mobile],
    ['商务人士深度体检套餐', 68000, 'heart-pulse', '请提前三个工作日预约', mobile],
    ['西装干洗熨烫服务', 4800, 'shirt', '酒店上门取送，次日送回', mobile],
    ['高尔夫练习场体验券', 12800, 'flag', '含 100 个练习球与球杆租用'],
  ],
};

/**
 * Cheaper goods sell more, and those with extra keywords three times as much: a price of 1400
 * gives 214, then 642.
 */
export const goodsSamples = samplesOf(goods, () =>
  Object.entries(kinds).flatMap(([kind, samples], index) =>
    samples.map(([name, price, icon, note, desc, alsoIn]) => ({
      id: sampleId('goods', name),
      name,
      price,
      icon,
      desc,
      type: index + 1,
      keywords: [kind, ...(alsoIn?.split(',') ?? [])],
      detail: `1、${note}。*2、兑换后存入“我的卡包”，90 天内有效。*3、卡券一经兑换，帆币不予退还。`,
      sold: Math.round(300_000 / price) * (alsoIn ? 3 : 1),
    })),
  ),
);
