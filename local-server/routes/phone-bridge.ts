import { open, type Routes } from '../access/operations';

export default {
  /**
   * The app loads the phone shell's script, which only exists on phones. The build must not contain an empty file with
   * this name: app updates would copy it to the phones, where it would replace the real script.
   */
  'GET /cordova.js': open(() => new Response('', { headers: { 'Content-Type': 'text/javascript' } })),
} satisfies Routes;
