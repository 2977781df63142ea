import { Directive, input } from '@angular/core';

export interface Pictured {
  name?: string | null;
  /** The name of an uploaded file, or a full web address. */
  avatar?: string | null;
  avatarColor?: string | null;
}

/**
 * A person's photo, or a coloured disc with the short name. Subclasses set where photos are loaded from. Screen readers
 * skip the picture, because the name is beside it or in the label of its button.
 */
@Directive()
export abstract class Portrait {
  readonly staff = input<Pictured | null>();
  /** The address of a photo that couldn't be loaded. */
  protected broken?: string;

  abstract getImageUrl(avatar: unknown): string | null;
}
