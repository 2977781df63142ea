import { open, type Routes } from '../access/operations';

export default {
  /**
   * The app loads this script at the start, but it only exists on phones. Don't add an empty file with this name to the
   * build: app updates would copy it to phones, where it would replace the real script.
   */
  'GET /cordova.js': open(() => new Response('', { headers: { 'Content-Type': 'text/javascript' } })),
} satisfies Routes;
