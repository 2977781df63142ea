/* What the forms for flights, trains and hotels share. `flight/plane-detail/` shows how they go together. */

export { emailProblem } from './email';
export { EmailFieldComponent } from './email-field.component';
export { OrderSubmission, type OverSpends } from './order-submission';
export { PassengerInfoEditComponent } from './passenger-info-edit.component';
export { haveDocuments, orderContactOf, orderPassengerOf, formatTravellers } from './passengers';
export { PriceFooterComponent } from './price-footer.component';
