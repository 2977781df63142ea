import { type EProjectStatus } from '@models/trip/trip.enums';
import { table } from '../core/database';

/** A project that trips can be charged to. */
export interface Project {
  companyId: string;
  name: string;
  code?: string;
  projectNo?: string;
  createUser?: string;
  managerId?: string | null;
  weight?: number;
  beginDate?: Date;
  endDate?: Date;
  status: EProjectStatus;
  budget?: number;
  /** Amounts that other cost centres have added to this budget. */
  collected?: { budget: number }[];
}

export interface ProjectStaff {
  projectId: string;
  staffId: string;
}

export const projects = table<Project>('Project', {
  module: 'tripPlan',
  operations: { get: 'getProjectById', find: 'getProjectList', delete: null },
});

export const projectStaffs = table<ProjectStaff>('ProjectStaff', { module: 'tripPlan' });
