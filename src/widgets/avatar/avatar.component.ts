import { Component, input } from '@angular/core';
import { getImageUrl } from '@api/image-url';
import { ShortNamePipe } from '../pipes/names.pipes';

/** What an avatar needs to know of a person. */
export interface Pictured {
  name?: string | null;
  /** The name of an uploaded file, or a full web address. */
  avatar?: string | null;
  avatarColor?: string | null;
}

/**
 * A person's photo, or the short form of the name on a coloured disc. As large as its host.
 * Nobody hears it: the name stands beside it, or its button has a spoken name.
 */
@Component({
  selector: 'avatar',
  imports: [ShortNamePipe],
  template: `
    @let address = getImageUrl(staff()?.avatar);
    @if (address && address !== broken) {
      <img [src]="address" alt="" (error)="broken = address" />
    } @else {
      <span aria-hidden="true" [style.background]="staff()?.avatarColor || '#488AFF'">{{
        staff()?.name | short_name
      }}</span>
    }
  `,
  styleUrl: './avatar.component.scss',
})
export class AvatarComponent {
  readonly staff = input<Pictured | null>();
  /** An address that gave no picture; the disc stands in for it. */
  protected broken?: string;

  getImageUrl(avatar: unknown): string | null {
    return avatar ? getImageUrl(avatar, { keepWebAddress: true }) : null;
  }
}
