import { open, type Routes } from '../access/operations';

export default {
  /**
   * The app asks for the phone shell's own script, which only the phone has. The build holds no empty one in
   * its place: updates would carry it to the phones and cut the app off from them.
   */
  'GET /cordova.js': open(() => new Response('', { headers: { 'Content-Type': 'text/javascript' } })),
} satisfies Routes;
