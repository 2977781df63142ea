import { Component, type OnInit, inject, input, output } from '@angular/core';
import { ModelsService } from '@models/models.service';
import { type Staff } from '@models/staff/staff';
import { liesOverPage } from '@ui/lies-over-page';
import { AvatarComponent } from '../avatar/avatar.component';

/**
 * The chosen travellers, above the page's bottom bar. Place this panel beside `ion-content`, and render it only while
 * it is open.
 */
@Component({
  selector: 'app-edit-select',
  imports: [AvatarComponent],
  templateUrl: './edit-select.component.html',
  styleUrl: './edit-select.component.scss',
})
export class EditSelectComponent implements OnInit {
  /** The ids of the travellers. The component changes this array itself, not a copy. */
  readonly selectValues = input.required<string[]>();
  readonly currentStaff = input<Pick<Staff, 'id'> | null>();
  readonly update = output<string[]>();
  readonly closeModal = output<true>();

  private readonly models = inject(ModelsService);
  /** The records for `selectValues`, in the same order. Undefined if a record couldn't be loaded. */
  protected travellersList: (Staff | null | undefined)[] = [];

  constructor() {
    liesOverPage(() => this.closeModal.emit(true));
  }

  ngOnInit(): void {
    void this.init();
  }

  async init(): Promise<void> {
    this.travellersList = await Promise.all(
      this.selectValues().map((id) => this.models.staff.get(id).catch(() => undefined)),
    );
  }

  protected removeTraveller(position: number): void {
    this.selectValues().splice(position, 1);
    this.travellersList.splice(position, 1);
    this.update.emit(this.selectValues());
  }
}
