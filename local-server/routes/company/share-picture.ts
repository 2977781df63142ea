import { open, type Routes } from '../../access/operations';

export default {
  /** The small picture of an invitation that is shared in WeChat. */
  'GET /images/logo-whiteback.png': open(
    () => new Response(null, { status: 302, headers: { Location: '/assets/images/app-icon.png' } }),
  ),
} satisfies Routes;
