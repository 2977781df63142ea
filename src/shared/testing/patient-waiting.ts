import { vi } from 'vitest';

// `vi.waitFor` times out after one second, which is too short on a busy machine. Vitest has no setting for this
// timeout.
const { waitFor } = vi;
vi.waitFor = (check, options = { timeout: 20_000 }) => waitFor(check, options);
