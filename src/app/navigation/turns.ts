import { NgZone, inject } from '@angular/core';
import type {} from 'zone.js';
import { StackNews } from './placed-page';

interface Question<Page> {
  page: Page;
  open: boolean;
}

let count = 0;

/**
 * Lets the operations of one stack run one after another. Pages are asked while an operation runs, and may
 * start another one before they answer: that one gets its turn later, and the page does not wait for it, as
 * it would wait for its own answer. Create it in an injection context.
 */
export class Turns<Page> {
  private readonly zone = inject(NgZone);
  private readonly news = inject(StackNews);
  private readonly key = `question ${++count}`;
  /** The end of the operation that comes last. */
  last: Promise<unknown> = Promise.resolve();
  private waiting = 0;

  get isFree(): boolean {
    return !this.waiting;
  }

  /** The page that is calling while it is being asked. */
  get askedCaller(): Page | undefined {
    const question: Question<Page> | undefined = Zone.current.get(this.key);
    return question?.open ? question.page : undefined;
  }

  /** Never rejects: what fails did not happen. */
  take(operation: () => Promise<boolean>): Promise<boolean> {
    this.waiting++;
    const result = this.last.then(() =>
      this.zone.run(async () => {
        try {
          return await operation();
        } catch (error) {
          this.news.report(error);
          return false;
        } finally {
          this.waiting--;
        }
      }),
    );
    this.last = result;
    return this.askedCaller ? Promise.resolve(true) : result;
  }

  async ask(page: Page, test: () => Promise<boolean>, onFailure: boolean): Promise<boolean> {
    const question: Question<Page> = { page, open: true };
    try {
      return await Zone.current.fork({ name: 'question', properties: { [this.key]: question } }).run(test);
    } catch (error) {
      this.news.report(error);
      return onFailure;
    } finally {
      question.open = false;
    }
  }
}
