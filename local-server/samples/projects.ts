/*
 * Makes the projects of one company from a list of names, and puts the sales team of 华东销售部 on the
 * first project. A project's id comes from its position in the list, so its name can be looked up
 * with `projectIdOf`.
 */
import { EProjectStatus } from '@models/trip/trip.enums';
import { samplesOf } from '../core/database';
import { chinaTime, daysAgo, sampleId } from '../core/samples';
import { projects, projectStaffs } from '../tables/projects';
import { people, yunling } from './people';

/**
 * Inserting a name shifts the ids, codes and dates of those after it. The last one is the stopped
 * project.
 */
const names =
  '城市大脑二期 智慧园区平台 华东渠道拓展 医疗影像云 工业质检升级 高铁站客流分析 冷链物流监控 校园安防改造 ' +
  '新能源车队调度 银行网点智能化 港口无人集卡 文旅一码通 社区养老服务 水务管网巡检 机场行李识别 ' +
  '电商仓储机器人 农业遥感监测 数字展厅 海外仓系统 供应商协同平台 差旅数据分析 客服机器人 年度用户大会 ' +
  '已结束的旧版迁移';

/**
 * An unknown name has the position -1, which gives an id that no sample project has.
 */
export const projectIdOf = (name: string): string => sampleId('project', yunling, names.split(' ').indexOf(name));

/**
 * The third name, at position 2, gets the code P102, the number YL-003 and a creation date 198
 * days ago. It is also the one without a manager.
 */
export const projectSamples = samplesOf(projects, () =>
  names.split(' ').map((name, at, all) => ({
    id: sampleId('project', yunling, at),
    createdAt: daysAgo(200 - at),
    companyId: sampleId('company', yunling),
    name,
    code: `P${100 + at}`,
    projectNo: `YL-${String(at + 1).padStart(3, '0')}`,
    createUser: sampleId('staff', yunling, '沈知远'),
    managerId: name === '华东渠道拓展' ? null : sampleId('staff', yunling, at % 2 ? '周明轩' : '梁启航'),
    weight: 0,
    beginDate: chinaTime(-180),
    endDate: chinaTime(180),
    status: at === all.length - 1 ? EProjectStatus.STOP : EProjectStatus.START,
  })),
);

/**
 * Includes people who are invited but haven't joined.
 */
export const projectStaffSamples = samplesOf(projectStaffs, () =>
  people
    .filter(({ department, hasLeft }) => department === '华东销售部' && !hasLeft)
    .map(({ name, company }) => ({
      id: sampleId('projectStaff', name),
      projectId: sampleId('project', yunling, 0),
      staffId: sampleId('staff', company, name),
    })),
);
