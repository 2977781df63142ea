import { currentMember } from '@app/services/current-member';
import { line } from '@workshop/line';
import { changeOwnerPage, dingServerPage, switchCompanyPage } from './pages';

async function anAdministrator() {
  const [heir] = await (await currentMember()).company.getManagers();
  return { staffId: heir?.id ?? '' };
}

export const lines = [
  line('转让创建人', changeOwnerPage, { params: anAdministrator }),
  line('切换企业', switchCompanyPage),
  line('钉钉客户服务', dingServerPage),
];
