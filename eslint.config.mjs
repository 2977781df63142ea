import { readFileSync } from 'node:fs';
import angular from 'angular-eslint';
import boundaries from 'eslint-plugin-boundaries';
import tseslint from 'typescript-eslint';
import { browserSupport } from './scripts/browser-support.mjs';

/**
 * The parts of a feature: its page handles and exports, which other features may import; its lines in the workshop; and
 * its internal files.
 */
const featureIn = (type, folder) =>
  [
    [`${type} handles`, 'pages.ts'],
    [`${type} exports`, 'index.ts'],
    [`${type} lines`, 'workshop.ts'],
    [`${type} feature`, '**/*'],
  ].map(([type, file]) => ({ type, pattern: `${folder}/*/${file}`, capture: ['feature'] }));

/** The parts of the source tree. A file belongs to the first part whose pattern matches. */
const elements = [
  { type: 'settings', pattern: 'src/settings.ts' },
  ...['navigation', 'platform', 'services', 'packages'].map((type) => ({ type, pattern: `src/app/${type}/**/*` })),
  { type: 'local server', pattern: 'local-server/**/*' },
  { type: 'workshop line', pattern: 'src/workshop/line.ts' },
  ...featureIn('host', 'src/pages/trip'),
  ...featureIn('host', 'src/pages'),
  { type: 'booking entry', pattern: 'src/booking/*.ts' },
  { type: 'booking core', pattern: 'src/booking/core/**/*' },
  ...featureIn('booking', 'src/booking'),
  ...['pay', 'car'].map((type) => ({ type: `${type} lines`, pattern: `src/${type}/workshop.ts` })),
  ...['shared', 'start', 'ui', 'api', 'models', 'widgets', 'pay', 'car', 'workshop', 'app'].map((type) => ({
    type,
    pattern: `src/${type}/**/*`,
  })),
];

const belowHost = ['shared', 'settings', 'platform', 'navigation', 'ui'];
const belowPages = [...belowHost, 'api', 'models', 'widgets', 'host handles'];

/** What the parts of a feature may import: `allow` from outside, and any file of their own feature. */
function featureMay(type, allow) {
  const own = [`${type} feature`, { feature: '${from.feature}' }];
  return {
    [`${type} handles`]: [...allow, own],
    [`${type} exports`]: [...allow, own],
    [`${type} feature`]: [...allow, own],
    [`${type} lines`]: [...allow, own, 'workshop line'],
  };
}

/** What each part of the source tree may import, also by `import()` or as a type. All other imports are refused. */
const layers = {
  shared: ['shared'],
  settings: [],
  start: ['shared', 'settings', 'start'],
  platform: ['shared', 'settings', 'platform'],
  navigation: belowHost,
  ui: belowHost,
  api: [...belowHost, 'api'],
  models: ['shared', 'settings', 'navigation', 'api', 'models'],
  widgets: belowPages,
  services: [...belowPages, 'services'],
  packages: [...belowPages, 'services', 'packages', 'host exports', 'booking entry', 'booking core', 'pay', 'car'],
  ...featureMay('host', [...belowPages, 'services', 'packages', 'host exports']),
  app: [...belowPages, 'services', 'packages', 'app', 'start', 'workshop'],
  'booking core': [...belowHost, 'booking core'],
  ...featureMay('booking', [...belowHost, 'booking core', 'booking handles', 'booking exports', 'pay']),
  // The entry joins the features, so no feature may import the entry.
  'booking entry': [...belowHost, 'booking core', 'booking handles', 'booking entry', 'pay'],
  pay: [...belowHost, 'pay'],
  'pay lines': [...belowHost, 'pay', 'workshop line'],
  car: [...belowHost, 'car', 'pay'],
  'car lines': [...belowHost, 'car', 'pay', 'workshop line'],
  // Trial pages for developers and for the browser tests.
  workshop: [
    ...belowPages,
    ...['services', 'packages', 'host exports', 'workshop', 'workshop line'],
    ...['host', 'booking', 'pay', 'car'].map((type) => `${type} lines`),
  ],
  'workshop line': ['navigation'],
};

/**
 * The layers of the local server, lowest first. A layer may import itself and the layers before it. From the app, all
 * layers may import only the types and rules that both sides share.
 */
const serverRooms = [
  ['core', ['core/**/*']],
  ['world', ['world/**/*', 'maps/**/*']],
  ['tables', ['tables/**/*']],
  ['access', ['access/**/*']],
  ['rules', ['rules/**/*']],
  ['answers', ['modules/**/*', 'methods/**/*', 'routes/**/*']],
];
const serverElements = [
  ...[...serverRooms, ['samples', ['samples/**/*']], ['server', ['*.ts', 'testing/**/*']]].map(([type, patterns]) => ({
    type,
    pattern: patterns.map((pattern) => `local-server/${pattern}`),
  })),
  { type: 'shared', pattern: ['src/shared/**/*', 'src/settings.ts'] },
  { type: 'enums', pattern: ['src/**/{*.enums,payment-method}.ts', 'src/api/{errors,model/enums}.ts'] },
  { type: 'records', pattern: ['src/models/**/*', 'src/car/core/{car-order,ride-requests}.ts'] },
  { type: 'app', pattern: 'src/**/*' },
];
const serverTypes = serverRooms.map(([type]) => type);
const serverLayers = [
  ...serverTypes.map((type, at) => ({ from: type, allow: serverTypes.slice(0, at + 1) })),
  // Only the start of the server may import the samples.
  { from: 'samples', allow: [...serverTypes.filter((type) => type !== 'answers'), 'samples'] },
  { from: 'server', allow: [...serverTypes, 'samples', 'server'] },
  { from: '*', allow: ['shared', 'enums', 'records'] },
];

/** The settings of the plugin `boundaries`, for the files of the app or of the local server. */
const walls = (elements) => ({
  'import/resolver': { typescript: { project: 'tsconfig.test.json' } },
  'boundaries/include': ['src/**/*', 'local-server/**/*'],
  'boundaries/dependency-nodes': ['import', 'dynamic-import', 'export'],
  'boundaries/additional-dependency-nodes': [{ selector: 'TSImportType > Literal', kind: 'type' }],
  'boundaries/ignore': ['**/*.test.ts', 'src/main.ts', 'src/test-setup.ts'],
  'boundaries/elements': elements.map((element) => ({ mode: 'full', ...element })),
});

/** Imports that are refused for other reasons than the layers above. */
const kitEntry = {
  regex: '^@ionic/angular(/(?!ion-).*)?$',
  message:
    "Import each element from its own file, as '@ionic/angular/ion-content': a common entry brings all of them into the first download. Overlays and stacks come from @app/navigation.",
};
const kitCore = { regex: '^@ionic/core', message: 'Overlays, stacks and their movements come from @app/navigation.' };
const pageClasses = {
  regex: '\\.page$',
  allowTypeImports: true,
  message: 'Open pages through their handles, which load them on first use.',
};
const dayjs = { regex: '^dayjs(/|$)', message: 'Take it from @shared/dates, which sets up its plugins and language.' };
const entities = {
  regex: '^\\.{1,2}/(?!.*(\\.enums|\\.api|-tree)$)',
  allowTypeImports: true,
  message:
    'Entities reach each other through ModelRegistry: values in both directions would keep the app from starting. A rule or helper that several of them need stands in src/shared/.',
};
const httpClient = {
  regex: '^@angular/common/http$',
  importNames: ['HttpClient'],
  message: 'Ask servers through a client that extends @shared/server-client.',
};
const testHelpers = { regex: '(^|/)testing(/|$)', message: 'Only tests use test helpers.' };
const appRecords = {
  regex: '^@models/(?!.*\\.enums$)',
  allowTypeImports: true,
  message: 'The local server knows the records of the app by their types alone.',
};
const requests = 'Pages and components make no requests: a service beside them does.';
const storages = ['localStorage', 'sessionStorage'].map((name) => ({
  name,
  message: 'Declare the key once, with @shared/stored-key.',
}));
const storagesOfWindow = ['window', 'globalThis', 'self'].flatMap((object) =>
  storages.map(({ name: property, message }) => ({ object, property, message })),
);
const iconNames = Object.keys(JSON.parse(readFileSync('src/ui/theme/icons/names.json', 'utf8')));
/** Matches the name of an icon that doesn't exist, for which the app would show nothing. */
const unknownIcon = {
  value: `/(^|\\s)icon-(?!(${iconNames.join('|')})(\\s|$))[a-z]/`,
  message: 'There is no such icon: src/ui/theme/icons/names.json lists them, and takes new ones.',
};
const refuse = (...patterns) => ['error', { patterns }];

export default tseslint.config(
  {
    ignores: ['dist/', 'dist-bench/', 'out-tsc/', '.angular/', 'node_modules/', 'playwright-report/', 'test-results/'],
  },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@typescript-eslint/consistent-type-imports': [
        'error',
        { fixStyle: 'inline-type-imports', disallowTypeAnnotations: false },
      ],
      '@typescript-eslint/no-empty-function': 'off',
      eqeqeq: ['error', 'smart'],
      '@typescript-eslint/no-restricted-imports': refuse(kitEntry, pageClasses, dayjs),
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/testing/**', 'src/test-setup.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': refuse(
        kitEntry,
        kitCore,
        pageClasses,
        dayjs,
        httpClient,
        testHelpers,
      ),
    },
  },
  {
    files: ['local-server/**/*.ts'],
    ignores: ['**/testing/**'],
    rules: {
      '@typescript-eslint/no-restricted-imports': refuse(dayjs, testHelpers, appRecords),
    },
  },
  {
    files: ['src/app/app.module.ts', 'src/app/navigation/**/*.ts'],
    ignores: ['**/testing/**'],
    rules: {
      '@typescript-eslint/no-restricted-imports': refuse(kitEntry, pageClasses, dayjs, httpClient, testHelpers),
    },
  },
  {
    // The ignored files hold subtypes, which extend the class of another entity and so have to import it.
    files: ['src/models/*/**/*.ts'],
    ignores: ['**/testing/**', 'src/models/trip/{index,trip-detail*}.ts', 'src/models/agency/agency-user.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': refuse(
        kitEntry,
        pageClasses,
        dayjs,
        httpClient,
        testHelpers,
        entities,
      ),
    },
  },
  {
    files: ['src/shared/dates.ts', 'src/shared/zoned-clock.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': refuse(kitEntry, kitCore, pageClasses, httpClient, testHelpers),
    },
  },
  {
    files: ['src/shared/server-client.ts'],
    rules: { '@typescript-eslint/no-restricted-imports': refuse(kitEntry, kitCore, pageClasses, dayjs, testHelpers) },
  },
  {
    // A page's test creates the page itself, so it imports the page's class.
    files: ['**/*.test.ts'],
    rules: { '@typescript-eslint/no-restricted-imports': 'off' },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { boundaries },
    settings: walls(elements),
    rules: {
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      // A file that belongs to no part would escape the rules about imports.
      'boundaries/no-unknown-files': 'error',
      'boundaries/element-types': [
        'error',
        {
          default: 'disallow',
          message:
            '${file.type} may not import ${dependency.type}. A feature shows others its pages.ts and index.ts only.',
          rules: Object.entries(layers).map(([from, allow]) => ({ from, allow })),
        },
      ],
    },
  },
  {
    files: ['local-server/**/*.ts'],
    ignores: ['local-server/testing/**'],
    plugins: { boundaries },
    settings: walls(serverElements),
    rules: {
      'boundaries/no-unknown-files': 'error',
      'boundaries/element-types': [
        'error',
        {
          default: 'disallow',
          message: 'On the local server, ${file.type} may not import ${dependency.type}: its README shows the order.',
          rules: serverLayers,
        },
      ],
    },
  },
  {
    // Rules that need type information. Both projects are loaded once a run, however many files are checked.
    files: ['src/**/*.ts', 'local-server/**/*.ts', 'e2e/**/*.ts'],
    languageOptions: {
      parserOptions: { project: ['tsconfig.test.json', 'tsconfig.node.json'], tsconfigRootDir: import.meta.dirname },
    },
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.test.ts', '**/testing/**'],
    plugins: { 'browser-support': browserSupport },
    rules: { 'browser-support/members': 'error' },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.test.ts', 'src/shared/storage.service.ts'],
    rules: {
      'no-restricted-globals': ['error', ...storages],
      'no-restricted-properties': ['error', ...storagesOfWindow],
    },
  },
  {
    files: ['src/**/*.page.ts'],
    rules: {
      'no-restricted-globals': ['error', ...storages, { name: 'fetch', message: requests }],
    },
  },
  {
    files: ['e2e/**/*.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'MemberExpression[property.name="waitForTimeout"]',
          message: 'Wait for a result, never for a time.',
        },
      ],
    },
  },
  {
    // A server may leave out a field with JSON text. `JSON.parse` would throw then, and the whole reply would be lost.
    files: ['src/**/*.ts'],
    ignores: [
      '**/*.test.ts',
      '**/testing/**',
      'src/shared/**',
      'src/api/rpc/**',
      'src/app/packages/car-callbacks/token-storage.ts',
      'src/pages/trip/application/trip-define.ts',
      'src/pages/trip/detail/budget/ranking-tags.ts',
    ],
    rules: {
      'no-restricted-properties': [
        'error',
        ...storagesOfWindow,
        { object: 'JSON', property: 'parse', message: 'asRecord and asList of @shared/as-record read JSON text.' },
      ],
    },
  },
  {
    // The phone may be set to any time zone.
    files: ['src/**/*.ts'],
    ignores: [
      '**/*.test.ts',
      'src/shared/zoned-clock.ts',
      'src/api/rpc/wire.ts',
      'src/app/platform/native-date-picker.ts',
    ],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'NewExpression[callee.name="Date"][arguments.length>0]',
          message: "Dates come from @shared/dates, which keeps the app's clock.",
        },
        {
          selector:
            'MemberExpression[property.name=/^(get(FullYear|Month|Date|Day|Hours|Minutes|TimezoneOffset)|toLocale(Date|Time)String)$/]',
          message: "It reads the phone's clock. @shared/dates reads the app's.",
        },
        {
          selector:
            'AssignmentExpression[left.object.name!="I"][left.property.name=/^on(load|loadend|error|message|close|abort|click|change)$/]',
          message: 'What it runs is outside the app. Use `addEventListener`.',
        },
        { selector: `Literal[value=${unknownIcon.value}]`, message: unknownIcon.message },
      ],
    },
  },
  {
    files: ['src/**/*.page.ts', 'src/**/*.component.ts'],
    ignores: ['src/workshop/bench.page.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              regex: '/(common/http|http/host-api|rpc/client)$',
              importNames: ['HttpClient', 'HostApi', 'API'],
              message: requests,
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: `TextAttribute[name="class"][value=${unknownIcon.value}], LiteralPrimitive[value=${unknownIcon.value}]`,
          message: unknownIcon.message,
        },
        {
          selector: `Element[name="cf-icon"] > TextAttribute[name="name"][value=/^(?!(${iconNames.join('|')})$)/]`,
          message: unknownIcon.message,
        },
        {
          selector: `Element[name="cf-icon"] > BoundAttribute[name="name"] :matches(ASTWithSource, Conditional) > LiteralPrimitive[value=/^(?!(${iconNames.join('|')})$)/]`,
          message: unknownIcon.message,
        },
      ],
    },
  },
);
