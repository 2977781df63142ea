import { settings } from '@settings';

/** Which of the two addresses of an environment is chosen: that of the app's web files or that of its servers. */
export type Side = 'update' | 'api';

/** An environment to choose, or one that a tester has typed. */
export interface Environment {
  name: string;
  update?: string;
  api?: string;
  debug?: boolean;
  /** A tester's id, for their own builds and servers. */
  id?: string;
}

const ofTester = { update: 'web-chengfan-v1/', api: 'zid-arerad' };

/** Gives a tester's environment its name and address. Without an id it has none yet. */
export function completeTester(environment: Environment, side: Side): void {
  const { id } = environment;
  if (!id) return;
  environment.name = `tester-${id}`;
  environment[side] = `${settings.testerServer}/tester/${id}/${ofTester[side]}`;
}
