/*
 * Shows the departments and the projects of one `Organization` on two tabs and closes the modal
 * with the user's choice. Both lists start to load when the page opens, and the opener gets the
 * chosen payer together with its type.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ConfigService } from '../../core/config.service';
import { type Payer, type PayerChoice, selectDepartmentPage } from '../pages';
import { Organization } from './organization';

/** Asks which department or project pays for a booking. */
@Component({
  selector: 'select-department-page',
  imports: [CfIconComponent, IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './select-department.page.html',
  styleUrl: './select-department.page.scss',
})
export class SelectDepartmentPage implements OnInit {
  private readonly modal = inject<ModalRef<PayerChoice>>(ModalRef);

  protected readonly selectedObj = pageParams(selectDepartmentPage).selectedObj;
  /**
   * `inject` works only while the page is being constructed, so the service is fetched here and
   * passed on.
   */
  protected readonly organization = new Organization(inject(ConfigService));
  protected showsProjects = false;

  ngOnInit(): void {
    void this.organization.init();
  }

  changeTabs(showsProjects: boolean): void {
    this.showsProjects = showsProjects;
  }

  selectDepOrPro(data: Payer, type: PayerChoice['type']): void {
    void this.modal.close({ data, type });
  }

  /**
   * Compares ids, so the earlier choice may be a different object. Without an earlier choice,
   * nothing is marked.
   */
  protected isChosen({ id }: Payer): boolean {
    return id === this.selectedObj?.id;
  }

  /** Shortens long names, so there is room for the button 下级. */
  protected toFixed(name: string): string {
    // A name of 13 characters stays whole; one of 14 becomes its first 11 and three dots.
    return name.length > 13 ? `${name.slice(0, 11)}...` : name;
  }
}
