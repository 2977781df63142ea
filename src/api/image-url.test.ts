/*
 * Checks attachment addresses against the module-wide `C.api` and `API`, which the test changes
 * between its steps.
 */
import { C } from './config';
import { getImageUrl } from './image-url';
import { API } from './rpc/client';

it('returns the address of an attachment on the server in use', () => {
  API.setpath('https://api.example.com:8443/proj/API');
  C.api = undefined;
  expect(getImageUrl('a.png')).toBe(null);
  C.api = 'https://api.example.com:8443/proj';
  const attachments = 'https://api.example.com:8443/attachments';
  expect(getImageUrl('a.png')).toBe(`${attachments}/a.png`);
  // The double slash becomes one first, then `URL` resolves `x/y/../a.png` to `x/a.png`.
  expect(getImageUrl('x//y/../a.png')).toBe(`${attachments}/x/a.png`);
  expect(getImageUrl(7)).toBe(null);
  expect(getImageUrl('HTTPS://pics.example.com/a.png', { keepWebAddress: true })).toBe(
    'HTTPS://pics.example.com/a.png',
  );
  // `C.api` is still a text, but the server comes from `API` alone.
  API.setpath('./API');
  expect(getImageUrl('a.png')).toBe(new URL('/attachments/a.png', document.baseURI).href);
});
