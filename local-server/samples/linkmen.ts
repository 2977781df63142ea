/*
 * Expands a compact list of contacts into linkmen of one company. The position in the flattened
 * list sets the age, mobile number and operator, so inserting a name changes those after it.
 */
import { ELinkmanType } from '@models/company/company.enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { linkmen } from '../tables/linkmen';
import { yunling } from './people';

const { 客户, 供应商, 合作伙伴, 其他 } = ELinkmanType;

/**
 * Names are separated by spaces, and `#f` marks a woman.
 */
const contacts: [type: ELinkmanType, companyName: string, names: string][] = [
  [客户, '宁波海川港务集团', '尤海波 钱塘 水清漪#f 窦建安'],
  [客户, '成都锦程医疗科技有限公司', '祝融光 麦冬#f 冷月华#f'],
  [客户, '武汉光谷新能源客运有限公司', '雷鸣 童欣然#f 车向东'],
  [供应商, '苏州精研光电有限公司', '屈正平 项羽飞 席慕云#f'],
  [供应商, '深圳华芯电子有限公司', '解思齐 巫山云#f 强有为'],
  [合作伙伴, '北京智汇系统集成有限公司', '司马光明 关山月#f 连城'],
  [合作伙伴, '广州南方渠道服务有限公司', '邬志强 牛晓丽#f'],
  [其他, '', '游小川 诸葛青云#f'],
];

/**
 * The id is made from the name with its `#f` mark, and only the stored name loses it. Positions 0,
 * 3, 6 and so on get the second operator.
 */
export const linkmanSamples = samplesOf(linkmen, () =>
  contacts
    .flatMap(([type, companyName, names]) => names.split(' ').map((name) => ({ type, companyName, name })))
    .map(({ type, companyName, name }, at) => ({
      id: sampleId('linkman', name),
      createdAt: daysAgo(at * 8 + 1),
      name: name.replace('#f', ''),
      mobile: `1370000${String(1001 + at * 11)}`,
      companyId: sampleId('company', yunling),
      sex: name.endsWith('#f') ? 2 : 1,
      operatorId: sampleId('staff', yunling, at % 3 ? '林晓舟' : '周明轩'),
      type,
      companyName,
    })),
);
