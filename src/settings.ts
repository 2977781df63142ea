/**
 * All addresses, keys and telephone numbers of the app.
 *
 * These values are for the local server: "." is the address of the app itself. Replace them for real servers.
 * `config.json` has the environments between which a user can switch.
 */
export const settings = {
  /** The API address without "/API" at its end. Used if the configured server doesn't answer. */
  defaultApi: '.',
  /** The scripts with which web pages call functions of the WeChat and DingTalk apps. */
  wechatSdk: 'https://res.wx.qq.com/open/js/jweixin-1.0.0.js',
  dingTalkSdk: 'https://g.alicdn.com/ilw/ding/0.9.2/scripts/dingtalk.js',
  /** Newer versions of the two scripts above, for logging in with a WeChat or DingTalk account. */
  wechatLoginSdk: 'https://res.wx.qq.com/open/js/jweixin-1.2.0.js',
  dingTalkLoginSdk: 'https://g.alicdn.com/dingding/open-develop/1.9.0/dingtalk.js',
  /**
   * The initial password of accounts that were created through DingTalk. The app shows it to their owners. Empty if
   * there is none.
   */
  dingTalkPassword: '',
  /** The cookies in which the messenger WangXin stores the user's company. */
  wangXinCompanyCookies: [] as string[],
  /**
   * The addresses of the newer services (login token, orders). If the app's API address is the `api` of `test` or
   * `development`, the app uses the `address` next to it, otherwise `production`.
   */
  newerServices: {
    production: '.',
    test: { api: '.', address: '.' },
    development: { api: '.', address: '.' },
  },
  /** The log service for the app's errors. Always called over https. */
  remoteLog: { endpoint: 'localhost', project: 'chengfan', logStore: 'chengfan-v2' },
  /**
   * The map service for hotels, landmarks and staff. `marker` is the picture of a red marker, and `conversion` is the
   * service that converts coordinates.
   */
  baiduMaps: {
    script: 'maps/baidu-maps.js',
    key: 'LocalMapsAskForNoKeyAndTakeAny00',
    marker: 'maps/marker.svg',
    conversion: 'maps/geoconv/v1/',
  },
  /** The map service for the car pages. Its pictures lie below the address `pictures`. */
  amap: { script: 'maps/amap.js', key: '00000000000000000000000000000000', pictures: 'maps' },
  /**
   * The car service's address is the API address with "api." before the host name. With `atOwnOrigin`, "api." is left
   * out if the API has the app's own address. `defaultApi` is used while no API address is stored.
   */
  carService: { defaultApi: '.', atOwnOrigin: true },
  /** The address at which the car pages search for cities, without "/proj/svr-place/" at its end. */
  placeServer: '.',
  /** The hash function with which the servers check signatures. */
  digest: 'md5' as 'md5' | 'sha1',
  /**
   * Testers open the page for switching environments by typing this user name on the login page, or with a button that
   * only appears if the host name starts with one of `hosts`. An empty user name turns off the first way.
   */
  environmentSwitch: { userName: '', hosts: ['test.', 'staging.', 'localhost:4200'] },
  /** The website's home page opens after the registration of a company. The terms are at "/company/clause". */
  website: '.',
  /** The filing number that the website displays. */
  filingNumber: '浙ICP备00000000号',
  customerServicePhone: '400-000-0365',
  /** The customer service's QQ group. Its QR code is `assets/images/qqQR.png`. */
  customerServiceGroup: '800365365',
  /** The railway's terms of service, shown when the user books a train. */
  railwayTerms: 'https://railway.example.com/terms',

  /** The address for invitation links, if the installed app doesn't know the address of its web files. */
  invitationBase: 'https://app.example.com',
  /** The address of the service that counts events. "." is the app's own address. */
  eventsHost: '.',
  /** An external service that counts page views. Without a script, nothing is counted. */
  pageTracker: { script: '', appKey: '' },
  /** A browser opens the installed app with `address`, and with links to `hosts`. */
  phoneApp: {
    id: 'com.chengfan.travel',
    address: 'chengfan365://index',
    updates: 'https://app.example.com',
    hosts: ['www.example.com', 'app.example.com', 'm.example.com'],
  },
  /** The end of the host names of short links, such as "https://a.short.example.com/s/x1". */
  shortLinkDomain: '.short.example.com',
  /** The web server with a test API and a build of the app for each tester, for the page that switches environments. */
  testerServer: 'https://review.example.com',
};
