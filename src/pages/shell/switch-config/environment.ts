import { settings } from '@settings';

/** The address that the tester selects: `update` for the app's own files, `api` for the servers. */
export type Side = 'update' | 'api';

/** An environment from the list, or entered by a tester. */
export interface Environment {
  name: string;
  update?: string;
  api?: string;
  debug?: boolean;
  /** The id of a tester with their own builds and servers. */
  id?: string;
}

const ofTester = { update: 'web-chengfan-v1/', api: 'zid-arerad' };

export function completeTester(environment: Environment, side: Side): void {
  const { id } = environment;
  if (!id) return;
  environment.name = `tester-${id}`;
  environment[side] = `${settings.testerServer}/tester/${id}/${ofTester[side]}`;
}
