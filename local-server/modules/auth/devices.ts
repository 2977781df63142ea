import { type Database } from '../../core/database';
import { type Operations } from '../../access/operations';
import { type PushDevice, pushDevices } from '../../tables/push-devices';

export default {
  /** A device gets the push messages of the person who signed in on it last. */
  saveOrUpdateJpushId({ db, login: { accountId } }, { jpushId }: { jpushId: string }) {
    forget(db, { jpushId });
    db.table(pushDevices).create({ jpushId, accountId });
    return true;
  },

  destroyJpushId({ db, login: { accountId } }, { jpushId }: { jpushId: string }) {
    forget(db, { jpushId, accountId });
    return true;
  },
} satisfies Operations;

function forget(db: Database, device: Partial<PushDevice>): void {
  for (const { id } of db.table(pushDevices).find({ where: { ...device } })) db.table(pushDevices).delete(id);
}
