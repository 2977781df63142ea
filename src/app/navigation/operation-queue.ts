import { NgZone, inject } from '@angular/core';
import type {} from 'zone.js';
import { StackEvents } from './placed-page';

interface Question<Page> {
  page: Page;
  open: boolean;
}

let count = 0;

/**
 * Runs the operations of a stack one after another. If a page starts one in its `pageCanEnter` or `pageCanLeave`, the
 * promise resolves at once, and the operation runs later. Otherwise, the hook and the operation would wait for each
 * other.
 */
export class OperationQueue<Page> {
  private readonly zone = inject(NgZone);
  private readonly news = inject(StackEvents);
  private readonly key = `question ${++count}`;
  /** Resolves when the last operation in the queue has ended. */
  last: Promise<unknown> = Promise.resolve();
  private waiting = 0;

  get isFree(): boolean {
    return !this.waiting;
  }

  /** The page whose `pageCanEnter` or `pageCanLeave` is running the current code. Undefined outside these hooks. */
  get askedCaller(): Page | undefined {
    const question: Question<Page> | undefined = Zone.current.get(this.key);
    return question?.open ? question.page : undefined;
  }

  /** Never rejects: if the operation fails, the result is false. */
  enqueue(operation: () => Promise<boolean>): Promise<boolean> {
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
