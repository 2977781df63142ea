/*
 * Draws the shared portrait template and supplies the address of its picture.
 */
import { Component } from '@angular/core';
import { getImageUrl } from '@api/image-url';
import { Portrait } from '@ui/avatar/portrait';
import { ShortNamePipe } from '@ui/pipes/names.pipes';

/** The picture fills this element. */
@Component({
  selector: 'avatar',
  imports: [ShortNamePipe],
  templateUrl: '../../ui/avatar/portrait.html',
  styleUrl: '../../ui/avatar/portrait.scss',
})
export class AvatarComponent extends Portrait {
  getImageUrl(avatar: unknown): string | null {
    // The bare name calls the imported function, not this method. An empty avatar gives null
    // without that call.
    return avatar ? getImageUrl(avatar, { keepWebAddress: true }) : null;
  }
}
