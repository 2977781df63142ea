import { Injectable } from '@angular/core';

/** Keeps a lost login from opening the login page again and again. */
@Injectable({ providedIn: 'root' })
export class LoginPrompt {
  /** Whether the next lost login opens the login page. A login sets it again. */
  isFirst = true;
  /** The last link or notice that came while nobody was signed in to see its page. The next login leads there. */
  link?: string;
}
