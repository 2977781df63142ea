/**
 * Every address, key and telephone number the app needs, in one place.
 *
 * The values here suit the local server, which answers on the app's own address. For real servers,
 * write theirs; the environments that a user can switch between stand in `config.json`.
 */
export const settings = {
  /** API address without "/API" at its end; used when the configured server does not answer. */
  defaultApi: '.',
  /** The script interfaces that the WeChat and DingTalk clients give to pages. */
  wechatSdk: 'https://res.wx.qq.com/open/js/jweixin-1.0.0.js',
  dingTalkSdk: 'https://g.alicdn.com/ilw/ding/0.9.2/scripts/dingtalk.js',
  /**
   * Where the newer services answer (login token, orders): for the API addresses of the test and the development
   * environment, written as in `config.json`, and for all others.
   */
  newerServices: {
    production: '.',
    test: { api: '.', address: '.' },
    development: { api: '.', address: '.' },
  },
  /** The hosted log store that failures are sent to. It is always reached over https. */
  remoteLog: { endpoint: 'localhost', project: 'chengfan', logStore: 'chengfan-v2' },
  /** The digest with which the servers check signatures. */
  digest: 'md5' as 'md5' | 'sha1',
  customerServicePhone: '400-000-0365',
};
