import { Component, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { ConfigService } from '../../core/config.service';
import { licenseTypePage } from '../pages';
import { DocumentPage, documentPageImports } from './document-page';
import { StaffForm } from './staff-form';

const travellerWords = { plane: '乘机人', train: '乘车人', hotel: '入住人' };

/** The document with which a member of staff travels. */
@Component({
  imports: [documentPageImports],
  templateUrl: './document-page.html',
  styleUrl: './document-page.scss',
})
export class LicenseTypePage extends DocumentPage {
  private readonly params = pageParams(licenseTypePage);

  protected readonly form = new StaffForm(inject(ConfigService), this.params.staffId);
  protected readonly heading = '出差人信息';
  protected readonly question = `请确认${this.params.type ? travellerWords[this.params.type] : ''}信息`;
  protected readonly editsHolder = false;
}
