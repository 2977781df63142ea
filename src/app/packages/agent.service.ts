import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { Overlays } from '@app/navigation';
import { kindCodes, kindOfItem } from '@models/booking-kinds';
import { type Agent, type EAgentServiceType, EAgentStatus } from '@models/company/agent.enums';
import { Staff } from '@models/staff/staff';
import { type DetailBudget, type TripDetail } from '@models/trip/trip-detail';
import { ETripType, isJourney } from '@models/trip/trip.enums';
import { asRecord } from '@shared/as-record';
import { isJourneyKind, kindWith } from '@shared/booking-kinds';
import { CfLoadingService } from '@ui/loading/loading-counters';

type Item = Pick<TripDetail, 'type' | 'budgetInfo'>;

/** Before the user starts a booking, checks whether a supplier handles it. If none does, shows an alert. */
@Injectable({ providedIn: 'root' })
export class AgentService {
  private readonly overlays = inject(Overlays);
  private readonly loading = inject(CfLoadingService);
  private readonly budgets = API.module('travelBudget');

  /**
   * Runs all checks for a trip item. If the user can't book, an alert tells them why. If a check itself fails, they may
   * book.
   */
  async mayReserve(item: Item): Promise<boolean> {
    try {
      return (await this.hasMatchContract(item.type)) && (await this.whileLoading(() => this.hasSupplier(item)));
    } catch (error) {
      console.error('供应商验证请求 error', error);
      return true;
    }
  }

  /**
   * Whether a supplier handles this trip item. If not, shows an alert. Doesn't check whether the company has a
   * contract.
   */
  async hasSupplier({ type, budgetInfo }: Item): Promise<boolean> {
    const [own, platform] = await Promise.all([
      Staff.getCurrent().then((staff) => this.getCompanyAgents(staff)),
      this.getCFAgents(),
    ]);
    const all = [...own, ...platform];
    const { city, originPlace, destination, trafficType } = asRecord<DetailBudget>(budgetInfo) ?? {};
    const isAbroad = (type === ETripType.HOTEL ? [city] : [originPlace, destination]).some((each) => each?.isAbroad);

    if (!this.hasMatchAgentCanReserve(type, own)) this.bindAgentHint(type, isAbroad);
    else if (isAbroad && !this.hasMatchAgent(type, isAbroad, all, trafficType)) this.canReserveAlert(isAbroad);
    else return true;
    return false;
  }

  /** Whether the company has a contract for this kind of booking, even an inactive one. If not, shows an alert. */
  async hasMatchContract(kind: ETripType): Promise<boolean> {
    const contracts = (await this.budgets.getCompanyInfo()) ?? [];
    const isBookable = kind === ETripType.HOTEL || isJourney(kind);
    if (isBookable && contracts.some(({ service }) => covers(service, kind))) return true;
    this.alert(`${nameOf(kind)}合同`);
    return false;
  }

  async getCompanyAgents(staff: Pick<Staff, 'id'> | undefined): Promise<Agent[]> {
    return (await this.budgets.getCompanyInfo(null, staff?.id).catch(() => null)) ?? [];
  }

  async getCFAgents(): Promise<Agent[]> {
    return (await this.budgets.getCFAgentSupplier()) ?? [];
  }

  /** Whether an active supplier handles this kind of booking in China, or abroad if `isAbroad` is true. */
  hasMatchAgent(item: ETripType, isAbroad: boolean, agents: readonly Agent[], trafficType?: number): boolean {
    const kind = kindOfItem(item, trafficType);
    const wanted = kind && kindCodes[kind][isAbroad ? 'agentAbroad' : 'agent'];
    return !!wanted && inUse(agents).some(({ type }) => type === wanted);
  }

  /**
   * Whether an active supplier handles this kind of booking. Also true if the company has no active supplier, because
   * it then uses the platform's suppliers.
   */
  hasMatchAgentCanReserve(kind: ETripType, agents: readonly Agent[]): boolean {
    const usable = inUse(agents);
    return !usable.length || usable.some(({ service }) => covers(service, kind));
  }

  bindAgentHint(kind: ETripType, isAbroad: boolean): void {
    this.alert(`${regionOf(isAbroad)}${nameOf(kind)}预订`);
  }

  canReserveAlert(isAbroad: boolean): void {
    this.alert(`${regionOf(isAbroad)}预订`);
  }

  private alert(what: string): void {
    this.overlays.alert({ title: `您的供应商暂未开通${what}`, buttons: ['确定'] });
  }

  private async whileLoading<T>(work: () => Promise<T>): Promise<T> {
    this.loading.start();
    return work().finally(() => this.loading.end());
  }
}

const inUse = (agents: readonly Agent[]) => agents.filter(({ status }) => status === EAgentStatus.OK_USE);
const nameOf = (kind: ETripType) => (kind === ETripType.HOTEL ? '酒店' : '交通');
const regionOf = (isAbroad: boolean) => (isAbroad ? '国际' : '国内');

/** A service for flights also covers trains, and the other way round. */
function covers(service: EAgentServiceType | undefined, item: ETripType): boolean {
  const kind = kindWith(kindCodes, 'agent', service);
  return !!kind && isJourneyKind(kind) === (item !== ETripType.HOTEL);
}
