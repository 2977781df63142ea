import { Component } from '@angular/core';
import { Portrait } from '@ui/avatar/portrait';
import { ShortNamePipe } from '@ui/pipes/names.pipes';

/** Shows only photos with a full web address, because only the host app knows where other photos are. */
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
