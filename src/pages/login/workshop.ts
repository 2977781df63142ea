import { Staff } from '@models/staff/staff';
import { line } from '@workshop/line';
import { companyWelcomePage, invitedStaffThreePage } from './pages';

async function ownCompany() {
  return { company: (await Staff.getCurrent())?.company?.name ?? '' };
}

export const lines = [
  line('企业注册成功', companyWelcomePage, { params: ownCompany }),
  line('加入企业成功', invitedStaffThreePage, { params: ownCompany }),
];
