import { Component } from '@angular/core';
import { Portrait } from '@ui/avatar/portrait';
import { ShortNamePipe } from '@ui/pipes/names.pipes';

/**
 * The avatar of the booking package. It shows only photos with a full web address: only the host app knows its folders.
 */
@Component({
  selector: 'avatar',
  imports: [ShortNamePipe],
  templateUrl: '../../../ui/avatar/portrait.html',
  styleUrl: '../../../ui/avatar/portrait.scss',
})
export class AvatarComponent extends Portrait {
  getImageUrl(avatar: unknown): string | null {
    return typeof avatar === 'string' && /^https?:\/\//i.test(avatar) ? avatar : null;
  }
}
