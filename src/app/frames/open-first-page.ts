import { inject } from '@angular/core';
import { C } from '@api/config';
import { Address, type AnyPageHandle, Overlays } from '../navigation';
import { deepLinks } from '../services/deep-links';

/** Opens the page that the app's address names, else the frame's own first page. For constructors of frames. */
export async function openFirstPage(rootPage: AnyPageHandle): Promise<void> {
  const address = inject(Address);
  const overlays = inject(Overlays);
  const workshop = C.workshop ? (await import('../../workshop/routes')).workshopRoutes : [];
  await address.start([...deepLinks, ...workshop], { page: rootPage });
  void overlays.preload();
}
