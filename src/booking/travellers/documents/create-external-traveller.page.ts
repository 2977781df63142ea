/*
 * Joins the shared document page to a `ContactForm` built from the page parameters. An id in the
 * parameters opens an existing contact, and without one the form is for a new contact.
 */
import { Component, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { ConfigService } from '../../core/config.service';
import { createExternalTravellerPage } from '../pages';
import { ContactForm } from './contact-form';
import { DocumentPage, documentPageImports } from './document-page';

/** The form for an external contact, new or existing, and one of the contact's documents. */
@Component({
  selector: 'create-external-traveller-page',
  imports: [documentPageImports],
  templateUrl: './document-page.html',
  styleUrl: './document-page.scss',
})
export class CreateExternalTravellerPage extends DocumentPage {
  private readonly params = pageParams(createExternalTravellerPage);

  /**
   * Reads `params`, so it must stay below that field. `inject` works here because field
   * initialisers run in the injection context.
   */
  protected readonly form = new ContactForm(inject(ConfigService), this.params);
  protected readonly heading = '外部联系人';
  protected readonly question = '请确认信息';
  protected readonly editsHolder = true;
  protected override readonly wantedType = this.params.certificateType;
}
