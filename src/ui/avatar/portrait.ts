import { Directive, input } from '@angular/core';

/** What an avatar needs to know of a person. */
export interface Pictured {
  name?: string | null;
  /** The name of an uploaded file, or a full web address. */
  avatar?: string | null;
  avatarColor?: string | null;
}

/**
 * A person's photo, or the short form of the name on a coloured disc. An `avatar` extends it and says where the
 * photos are. Nobody hears it: the name stands beside it, or its button has a spoken name.
 */
@Directive()
export abstract class Portrait {
  readonly staff = input<Pictured | null>();
  /** An address that gave no picture; the disc stands in for it. */
  protected broken?: string;

  abstract getImageUrl(avatar: unknown): string | null;
}
