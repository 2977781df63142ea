import { type Offer, type OfferGroup } from '../core/estimates';
import { type OrderRequest } from '../core/ride-requests';

/* Each offer stores whether the user has ticked it, so the tick stays when the panel closes. */

export function choseTaxi(offer: Offer, taxiList: OfferGroup[], request: OrderRequest): void {
  offer.isFlag = !offer.isFlag;
  getChosedTaxiList(taxiList, request);
}

export function choseOnly(offers: Offer[], taxiList: OfferGroup[], request: OrderRequest): void {
  for (const offer of offersOf(taxiList)) offer.isFlag = offers.includes(offer);
  getChosedTaxiList(taxiList, request);
}

/** Writes the ticked providers and their highest price into the request. */
function getChosedTaxiList(taxiList: OfferGroup[], request: OrderRequest): void {
  const ticked = offersOf(taxiList).filter(({ isFlag }) => isFlag);
  request.agents = ticked.map(({ agent }) => agent);
  request.estimatePrice = Math.max(0, ...ticked.map(({ price }) => price));
}

const offersOf = (taxiList: OfferGroup[]) => taxiList.flatMap(({ children }) => children);
