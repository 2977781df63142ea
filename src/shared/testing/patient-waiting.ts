import { vi } from 'vitest';

// The default of one second is too short on a busy machine. Vitest has no setting for this timeout.
const { waitFor } = vi;
vi.waitFor = (check, options = { timeout: 20_000 }) => waitFor(check, options);
