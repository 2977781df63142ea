/*
 * Binds the account of each sample login to four platforms, and that of 林晓舟 to a fifth, which
 * makes 5 × 4 + 1 = 21 bindings.
 */
import { samplesOf } from '../core/database';
import { sampleId } from '../core/samples';
import { platformBindings } from '../tables/platforms';
import { sampleLogins } from './people';

export const platformBindingSamples = samplesOf(platformBindings, () => [
  ...sampleLogins.flatMap(({ name }) =>
    (['dingTalk', 'wangXin', 'wechat', 'workWechat'] as const).map((platform) => ({
      platform,
      accountId: sampleId('account', name),
    })),
  ),
  { platform: 'agent' as const, accountId: sampleId('account', '林晓舟') },
]);
