/*
 * Lets the user pick a reason template for one destination and type the reason itself. Both
 * choices stay in fields of the page until `save` has checked them. Only then are they written to
 * the destination, which also becomes the modal's result.
 */
import { Component, type ElementRef, Injector, type OnInit, afterNextRender, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ModalRef, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { OrganisationService } from '../organisation.service';
import { selectReasonPage } from '../pages';
import { type ChosenReason, type DestinationDefine, isReasonLength } from '../trip-define';

/**
 * Stands for a reason that fits no template. It is the last entry of the list, and `save` uses it
 * for a template without an id.
 */
const otherReason: ChosenReason = { id: null, reason: '其他事由' };

/** The user chooses a reason template and types a reason. */
@Component({
  imports: [FormsModule, IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './select-reason.page.html',
  styles: `
    .cf-icon-button {
      color: var(--cf-text-quiet);
    }
    [aria-checked='true'] {
      font-weight: var(--cf-bold);
    }
    .text {
      display: flex;
      align-items: flex-start;
      margin: 0 var(--cf-gap-l) var(--cf-gap);
      border-radius: var(--cf-radius-s);
      background: var(--cf-page);
    }
    textarea {
      flex: 1;
      min-width: 0;
      padding: var(--cf-gap);
      resize: none;
    }
  `,
})
export class SelectReasonPage implements OnInit {
  /**
   * `save` changes this object itself instead of a copy, so whoever else holds it sees the new
   * reason too.
   */
  private readonly destination = pageParams(selectReasonPage).destination;
  private readonly modal = inject<ModalRef<DestinationDefine>>(ModalRef);
  private readonly msgbox = inject(MsgboxService);
  private readonly organisation = inject(OrganisationService);
  private readonly injector = inject(Injector);
  private readonly text = viewChild<ElementRef<HTMLElement>>('text');

  /**
   * If the templates can't be loaded, the whole list fails, including `otherReason`.
   */
  protected readonly reasonTemplates = new LoadedRecord<ChosenReason[]>(async () => [
    ...(await this.organisation.reasonTemplates()),
    otherReason,
  ]);
  protected selectReasonTemplate = this.destination.reasonTemplate;
  /** The typed reason stays when the user selects another template. */
  protected reason = this.destination.reason ?? '';

  ngOnInit(): void {
    void this.reasonTemplates.reload();
  }

  /** The id of `otherReason` is null, but missing in some stored data. */
  protected isSelected({ id }: ChosenReason): boolean {
    // Without the first check, a destination that has no template yet would count as
    // `otherReason`, because a missing id is treated as null.
    return !!this.selectReasonTemplate && (this.selectReasonTemplate.id ?? null) === id;
  }

  /** Scrolls to the template's text field, which may be outside the screen. */
  protected select(template: ChosenReason): void {
    this.selectReasonTemplate = template;
    // `nearest` scrolls no further than needed, and not at all if the field is already visible.
    const show = () => this.text()?.nativeElement.scrollIntoView({ block: 'nearest' });
    // The scrolling waits until the new selection has been rendered. The injector is passed
    // because a click handler runs outside an injection context, where `afterNextRender` would
    // throw.
    afterNextRender({ read: show }, { injector: this.injector });
  }

  protected save(): void {
    const { selectReasonTemplate: template, reason } = this;
    if (!template) return this.msgbox.log('事由模板不可为空');
    // Lengths of 10 and 20 pass, 9 and 21 don't. Spaces count too, as the text isn't trimmed.
    if (!isReasonLength(reason)) return this.msgbox.log('事由内容需要在10～20字以内');
    void this.modal.close(
      Object.assign(this.destination, { reasonTemplate: template.id ? template : otherReason, reason }),
    );
  }

  /** On some phones, the page stays shifted after the keyboard has closed, until the window scrolls. */
  protected scrollToTop(): void {
    // Moves the window down by one pixel and back again. If it can't scroll, `scrollY` stays 0 and
    // the second step is left out.
    setTimeout(() => {
      scrollBy(0, 1);
      if (scrollY >= 1) scrollBy(0, -1);
    }, 10);
  }
}
