/*
 * Expands compact lists of names into one flat list of people, from which the samples for staff,
 * projects, rides and trips are built. The loop at the end runs once, while the module loads, and
 * reads the tables above it, so they have to be declared first. Someone who works for several
 * companies gets one entry for each, with the same mobile and email. The order of the lists
 * matters: it decides who is an owner or a head, and which mobile numbers are given out.
 */
import { EStaffRole } from '@models/staff/staff.enums';

/** Accounts, staff records and department memberships are made from this data. */
export interface Person {
  /**
   * Has to be unique within a company, because the id of a staff record is made from the company
   * and this name.
   */
  name: string;
  /** Syllables, separated by spaces. */
  pinyin: string;
  isFemale: boolean;
  /** The person was invited and hasn't joined yet. */
  isInvited: boolean;
  /**
   * The staff record still exists, but it gets a deletion date.
   */
  hasLeft: boolean;
  mobile: string;
  email: string;
  company: string;
  department: string;
  role: EStaffRole;
}

/**
 * The full company names are also keys: of the tables below, and of the sample ids for companies
 * and their staff.
 */
export const yunling = '杭州云岭智能科技有限公司';
export const hemu = '上海禾木设计咨询有限公司';
export const anlan = '苏州安澜精密制造有限公司';

/** Developers sign in as these people to try the app. */
export const sampleLogins = [
  { name: '沈知远', mobile: '13800000001', who: `${yunling}的创建者，也是另外两家公司的普通员工，其中一家不允许登录` },
  { name: '林晓舟', mobile: '13800000002', who: '该公司华东销售部的员工，经常出差' },
  { name: '周明轩', mobile: '13800000003', who: '华东销售部的主管，负责审批' },
  { name: '陈思雨', mobile: '13800000004', who: '下次登录后必须修改密码' },
  { name: '何欣悦', mobile: '13800000005', who: '邮箱 he.xinyue@yunling.example 尚未激活，暂时只能用手机号登录' },
];

/**
 * Looked up by name alone, so an entry counts in whichever company the person appears, unless they
 * own it. Everybody else is common staff.
 */
const roles: Record<string, EStaffRole> = {
  顾清扬: EStaffRole.ADMIN,
  郑可欣: EStaffRole.ADMIN,
  罗文静: EStaffRole.FINANCE,
};

/**
 * By company and department. "#f" marks a woman. The first person of a company is its owner, and the first person of a
 * department its head.
 */
const members: Record<string, Record<string, string>> = {
  [yunling]: {
    总经理办公室: '沈知远 shen zhi yuan, 顾清扬 gu qing yang #f, 方子墨 fang zi mo',
    产品研发中心: '梁启航 liang qi hang, 叶知秋 ye zhi qiu #f',
    硬件研发部: '韩立新 han li xin, 曹俊峰 cao jun feng, 彭雪 peng xue #f',
    软件研发部: '邓志豪 deng zhi hao, 许诺 xu nuo #f',
    前端组: '蒋一鸣 jiang yi ming, 蔡佳怡 cai jia yi #f, 余乐 yu le',
    后端组: '贾宏伟 jia hong wei, 丁海涛 ding hai tao, 魏薇 wei wei #f',
    算法组: '薛天宇 xue tian yu, 阎若曦 yan ruo xi #f',
    测试部: '潘晓峰 pan xiao feng, 杜文娟 du wen juan #f',
    产品设计部: '戴梦琪 dai meng qi #f, 夏一凡 xia yi fan',
    市场营销中心: '钟国栋 zhong guo dong, 汪雨桐 wang yu tong #f',
    华东销售部:
      '周明轩 zhou ming xuan, 林晓舟 lin xiao zhou #f, 陈思雨 chen si yu #f, 何欣悦 he xin yue #f, ' +
      '王建国 wang jian guo, 李娜娜 li na na #f, 张伟 zhang wei, 刘明洋 liu ming yang, 杨帆 yang fan, ' +
      '赵敏慧 zhao min hui #f, 黄立磊 huang li lei, 吴思倩 wu si qian #f, 徐浩然 xu hao ran, 孙丽 sun li #f, ' +
      '胡志刚 hu zhi gang, 朱婷婷 zhu ting ting #f, 高远 gao yuan, 欧阳予安 ou yang yu an, 马骏驰 ma jun chi, ' +
      '郭静怡 guo jing yi #f, 谢东来 xie dong lai, 唐悦 tang yue #f, 冯凯 feng kai, 于佳 yu jia #f, 董浩 dong hao, ' +
      '江小满 jiang xiao man #f #invited, 陶然 tao ran #left',
    华南销售部: '程宇飞 cheng yu fei, 袁梦 yuan meng #f, 傅强 fu qiang',
    华北销售部: '吕思远 lv si yuan, 苏晴 su qing #f, 卢广 lu guang, 毛小路 mao xiao lu #f #left',
    西南销售部: '任嘉树 ren jia shu, 姚瑶 yao yao #f',
    海外业务部: '姜文博 jiang wen bo, 范晓棠 fan xiao tang #f',
    品牌市场部: '陆思齐 lu si qi #f, 石磊 shi lei',
    客户成功部: '崔明月 cui ming yue #f, 廖一帆 liao yi fan',
    供应链中心: '邹建平 zou jian ping, 熊丽华 xiong li hua #f',
    采购部: '白雪松 bai xue song, 孟繁星 meng fan xing #f',
    生产制造部: '秦大勇 qin da yong, 邱实 qiu shi',
    质量管理部: '江涛 jiang tao, 尹素素 yin su su #f',
    仓储物流部: '黎明辉 li ming hui, 易小川 yi xiao chuan',
    财务部: '罗文静 luo wen jing #f, 常青 chang qing, 武珊 wu shan #f',
    人力资源部: '郑可欣 zheng ke xin #f, 贺小兰 he xiao lan #f',
    法务部: '龚正 gong zheng, 文静怡 wen jing yi #f',
    行政部: '庞雨欣 pang yu xin #f, 樊荣 fan rong',
    信息技术部: '兰天成 lan tian cheng, 阿依努尔·买买提 ayinuer maimaiti #f',
  },
  [hemu]: {
    总经理办公室: '温书墨 wen shu mo, 沈知远 shen zhi yuan, 柳依依 liu yi yi #f',
    空间设计部: '季晨光 ji chen guang, 俞可 yu ke #f, 章若兰 zhang ruo lan #f',
    项目咨询部: '鲁一平 lu yi ping, 葛秋兰 ge qiu lan #f',
  },
  [anlan]: {
    总经理办公室: '韦东升 wei dong sheng, 沈知远 shen zhi yuan, 申小雨 shen xiao yu #f',
  },
};

/**
 * Used in email addresses. A new company needs an entry here too, or its addresses would contain
 * "undefined".
 */
const domains: Record<string, string> = { [yunling]: 'yunling', [hemu]: 'hemu', [anlan]: 'anlan' };

export const people: Person[] = [];

for (const [company, departments] of Object.entries(members)) {
  for (const [department, entries] of Object.entries(departments)) {
    for (const entry of entries.split(', ')) {
      // The first word is the name, so a name can't contain a space. The rest is a mixture of
      // syllables and "#" marks.
      const [name, ...rest] = entry.split(' ');
      const syllables = rest.filter((each) => !each.startsWith('#'));
      // 沈知远 is listed in three companies. His later entries find the first one here and take over
      // its mobile and email, so his address stays in the domain of 云岭.
      const known = people.find((person) => person.name === name);
      // Has to be worked out before the push, because afterwards the company already has a person.
      const isFirst = !people.some((person) => person.company === company);
      // For example, 顾清扬 comes second, when the list holds one person, so her generated mobile
      // ends in 0001. The part of her email before the "@" is "gu.qingyang": the first syllable, a
      // dot, then the others joined. A number from the sample logins goes before a generated one.
      people.push({
        name,
        pinyin: syllables.join(' '),
        isFemale: rest.includes('#f'),
        isInvited: rest.includes('#invited'),
        hasLeft: rest.includes('#left'),
        mobile:
          known?.mobile ??
          sampleLogins.find((login) => login.name === name)?.mobile ??
          `1390000${String(people.length).padStart(4, '0')}`,
        email: known?.email ?? `${syllables[0]}.${syllables.slice(1).join('')}@${domains[company]}.example`,
        company,
        department,
        role: isFirst ? EStaffRole.OWNER : (roles[name] ?? EStaffRole.COMMON),
      });
    }
  }
}
