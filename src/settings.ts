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
  /** The newer script interfaces of WeChat and DingTalk, for signing in through these clients. */
  wechatLoginSdk: 'https://res.wx.qq.com/open/js/jweixin-1.2.0.js',
  dingTalkLoginSdk: 'https://g.alicdn.com/dingding/open-develop/1.9.0/dingtalk.js',
  /** The first password of accounts that were made through DingTalk, of which their owners are reminded; empty for none. */
  dingTalkPassword: '',
  /** Names of the cookies by which the office messenger WangXin says which company its user belongs to. */
  wangXinCompanyCookies: [] as string[],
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
  /**
   * The map service of hotels, landmarks and staff: its script, the access key that it asks for, its
   * picture of a red marker, and where it converts coordinates.
   */
  baiduMaps: {
    script: 'maps/baidu-maps.js',
    key: 'LocalMapsAskForNoKeyAndTakeAny00',
    marker: 'maps/marker.svg',
    conversion: 'maps/geoconv/v1/',
  },
  /** The map service of the car pages: its script, the access key that it asks for, and the host of its pictures. */
  amap: { script: 'maps/amap.js', key: '00000000000000000000000000000000', pictures: 'maps' },
  /**
   * The car service answers at the API address with "api." before its host name. `defaultApi` is its address while no
   * API address is stored; with `atOwnOrigin`, the app's own address serves as it is.
   */
  carService: { defaultApi: '.', atOwnOrigin: true },
  /** Where the car pages look cities up, without "/proj/svr-place/" at its end. */
  placeServer: '.',
  /** The digest with which the servers check signatures. */
  digest: 'md5' as 'md5' | 'sha1',
  /**
   * How testers reach the switch between environments: by typing this user name on the login page (none while it is
   * empty), and by a button on hosts that begin with one of these texts.
   */
  environmentSwitch: { userName: '', hosts: ['test.', 'staging.', 'localhost:4200'] },
  /** The website: companies come back to its home page after they registered; its terms stand at "/company/clause". */
  website: '.',
  /** The filing number of the website, as its pages show it. */
  filingNumber: '浙ICP备00000000号',
  customerServicePhone: '400-000-0365',
  /** The number of the customer service's QQ group; its QR code is `assets/images/qqQR.png`. */
  customerServiceGroup: '800365365',
  /** The service terms of the railway's ticketing site, as the notice on train bookings names them. */
  railwayTerms: 'https://railway.example.com/terms',

  /** Where invitation links lead when the installed app knows no address of its web files. */
  invitationBase: 'https://app.example.com',
  /** Web host of the service that counts events of the app's own. */
  eventsHost: '.',
  /** The analytics vendor's script that counts page views, and the app's key for it; without a script nothing is counted. */
  pageTracker: { script: '', appKey: '' },
  /**
   * The installed app: its identifier, the address that opens it from a phone's browser, where it gets newer web
   * files, and the web hosts whose links it opens.
   */
  phoneApp: {
    id: 'com.chengfan.travel',
    address: 'chengfan365://index',
    updates: 'https://app.example.com',
    hosts: ['www.example.com', 'app.example.com', 'm.example.com'],
  },
  /** End of the host names in links such as "https://a.short.example.com/s/x1", which stand for longer ones. */
  shortLinkDomain: '.short.example.com',
  /** Where reviewers find the builds and servers of each tester; part of the hidden environment switch. */
  testerServer: 'https://review.example.com',
};
