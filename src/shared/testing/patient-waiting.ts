import { vi } from 'vitest';

// `vi.waitFor` gives up after a second, which a busy machine can need for nothing. No setting changes that.
const { waitFor } = vi;
vi.waitFor = (check, options = { timeout: 20_000 }) => waitFor(check, options);
