/*
 * Renders a component for a test and returns its fixture, the buttons of the first rendering and a
 * function that reads its current text.
 */
import { type Provider, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';

export function show<T>(type: Type<T>, inputs: object, providers: Provider[] = []) {
  TestBed.configureTestingModule({ providers });
  const fixture = TestBed.createComponent(type);
  // Inputs must be set before the first `detectChanges`, because required inputs can't be read
  // without a value.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  const element: HTMLElement = fixture.nativeElement;
  return {
    fixture,
    buttons: [...element.querySelectorAll('button')],
    text() {
      // Without this mark, a component with `OnPush` might not be rendered again.
      fixture.componentRef.changeDetectorRef.markForCheck();
      fixture.detectChanges();
      return element.textContent!.replace(/\s/g, '');
    },
  };
}
