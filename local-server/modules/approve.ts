import { ERR } from '@api/errors';
import { type Operations } from '../access/operations';
import { submitRequest, withdrawRequest } from '../rules/trips/steps';
import { approves } from '../tables/trips/requests';

export default {
  /** `approveUser` is the approver's staff record or its id. */
  submitApproveNew({ db, staff }, params: { approveId: string; approveUser?: { id: string } | string }) {
    const { approveId, approveUser } = params;
    if (db.table(approves).need(approveId).submitter !== staff.id) throw ERR.FORBIDDEN();
    submitRequest(db, approveId, typeof approveUser === 'string' ? approveUser : approveUser?.id);
    return '提交成功';
  },

  cancelApprove({ db, staff }, { approveId, cancelRemark }: { approveId: string; cancelRemark: string }) {
    if (db.table(approves).need(approveId).submitter !== staff.id) throw ERR.FORBIDDEN();
    withdrawRequest(db, approveId, cancelRemark);
    return true;
  },
} satisfies Operations;
