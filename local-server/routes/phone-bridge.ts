import { open, type Routes } from '../access/operations';

export default {
  /**
   * The real script only exists on phones. Don't add an empty one to the build: app updates would copy it over the real
   * script.
   */
  'GET /cordova.js': open(() => new Response('', { headers: { 'Content-Type': 'text/javascript' } })),
} satisfies Routes;
