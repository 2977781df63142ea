/*
 * The common parts of the booking forms for flights, trains and hotels. `flight/plane-detail/` shows how to use them.
 */

export { emailProblem } from './email';
export { EmailFieldComponent } from './email-field.component';
export { OrderSubmission, type OverSpends } from './order-submission';
export { PassengerInfoEditComponent } from './passenger-info-edit.component';
export { haveDocuments, orderContactOf, orderPassengerOf, formatTravellers } from './passengers';
export { PriceFooterComponent } from './price-footer.component';
