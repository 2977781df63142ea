import { type Offer, type OfferGroup } from '../core/estimates';
import { type OrderRequest } from '../core/ride-requests';

/*
 * The offers that the user has ticked. Each offer stores its own tick, so the tick stays when the panel closes. After
 * each change, the request is updated.
 */

export function choseTaxi(offer: Offer, taxiList: OfferGroup[], request: OrderRequest): void {
  offer.isFlag = !offer.isFlag;
  getChosedTaxiList(taxiList, request);
}

/** Ticks only these offers. */
export function choseOnly(offers: Offer[], taxiList: OfferGroup[], request: OrderRequest): void {
  for (const offer of offersOf(taxiList)) offer.isFlag = offers.includes(offer);
  getChosedTaxiList(taxiList, request);
}

/** Updates the request: the providers in the sequence of the list, and the highest price. */
function getChosedTaxiList(taxiList: OfferGroup[], request: OrderRequest): void {
  const ticked = offersOf(taxiList).filter(({ isFlag }) => isFlag);
  request.agents = ticked.map(({ agent }) => agent);
  request.estimatePrice = Math.max(0, ...ticked.map(({ price }) => price));
}

const offersOf = (taxiList: OfferGroup[]) => taxiList.flatMap(({ children }) => children);
