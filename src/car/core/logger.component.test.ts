import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AliyunLogger } from '@shared/remote-log';
import { CfRateComponent } from '../appraise/cf-rate.component';
import { CallTaxiComponent } from '../call-car/call-taxi.component';

it.each<[Type<unknown>, object, string[]]>([
  [CallTaxiComponent, { carOrder: {} }, ['enter 开始用车', 'leave 开始用车']],
  [CfRateComponent, {}, ['leave 倒计时']],
])('sends a line to the remote log for component %#', (widget, inputs, texts) => {
  const debug = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: AliyunLogger, useValue: { debug } }] });
  const fixture = TestBed.createComponent(widget);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  fixture.destroy();
  const uid = expect.stringMatching(/^\d{14,16}$/);
  expect(debug.mock.calls).toEqual(texts.map((c) => [{ c, l: 'debug', t: expect.any(Date), uid }]));
});
