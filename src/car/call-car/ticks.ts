import { type Offer, type OfferGroup } from '../core/estimates';
import { type OrderRequest } from '../core/ride-requests';

/*
 * Which offers the user wants to call. A tick stands on the offer itself and so outlasts the panel that shows it;
 * the request follows the ticks.
 */

export function choseTaxi(offer: Offer, taxiList: OfferGroup[], request: OrderRequest): void {
  offer.isFlag = !offer.isFlag;
  getChosedTaxiList(taxiList, request);
}

/** Ticks these offers, and no others. */
export function choseOnly(offers: Offer[], taxiList: OfferGroup[], request: OrderRequest): void {
  for (const offer of offersOf(taxiList)) offer.isFlag = offers.includes(offer);
  getChosedTaxiList(taxiList, request);
}

/** Puts what is ticked into the request: the providers in the order of the list, and the highest price. */
function getChosedTaxiList(taxiList: OfferGroup[], request: OrderRequest): void {
  const ticked = offersOf(taxiList).filter(({ isFlag }) => isFlag);
  request.agents = ticked.map(({ agent }) => agent);
  request.estimatePrice = Math.max(0, ...ticked.map(({ price }) => price));
}

const offersOf = (taxiList: OfferGroup[]) => taxiList.flatMap(({ children }) => children);
