import { tradeType } from '@api/model/enums';
import { ERR } from '@api/errors';
import { toFen, toYuan } from '@shared/money';
import { confidential } from '../../access/operations';
import { changeCoins, coinAccountOf, coinRecords } from '../../rules/coins';
import { companies } from '../../tables/companies';
import { pointChanges } from '../../tables/staff-records';
import { type Staff, staffs } from '../../tables/staffs';

export default confidential<Staff>({
  getCoinAccountChanges: ({ db }, { accountId }, size?: number, page?: number) =>
    accountId ? coinRecords(db, coinAccountOf(db, accountId).id, size, page) : { list: [] },

  /** Exchanges points for coins from the company's account. */
  score2Coin({ db, staff }, { id, accountId, balancePoints = 0, companyId }, { points }: { points: number }) {
    if (id !== staff.id || !accountId) throw ERR.FORBIDDEN();
    if (!(points > 0)) throw ERR.INVALID_ARGUMENT('points');
    if (points > balancePoints) throw ERR.SHORT_OF_POINT();
    // The app calculates `points` by a division, so 7 coins can come back as 7.000000000000001.
    const coins = toYuan(toFen(points * (db.table(companies).need(companyId).points2coinRate || 50)));
    if (coinAccountOf(db, companyId).balance < coins) throw ERR.COMPANY_SHORT_OF_MONEY_FUND();
    changeCoins(db, companyId, tradeType.DEDUCT, coins, '员工积分兑换');
    changeCoins(db, accountId, tradeType.TOPUP, coins, '积分兑换');
    const currentPoint = Number((balancePoints - points).toFixed(6));
    db.table(staffs).update(id, { balancePoints: currentPoint });
    db.table(pointChanges).create({
      staffId: id,
      companyId,
      status: 1,
      points: -points,
      currentPoint,
      remark: '兑换帆币',
    });
    return true;
  },
});
