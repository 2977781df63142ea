import angular from 'angular-eslint';
import boundaries from 'eslint-plugin-boundaries';
import tseslint from 'typescript-eslint';

/** What each part of the source tree may import. Everything else is refused. */
const layers = {
  shared: ['shared'],
  settings: [],
  start: ['shared', 'settings', 'start'],
  platform: ['shared', 'settings', 'platform'],
  navigation: ['shared', 'settings', 'platform', 'navigation'],
  map: ['shared', 'navigation'],
  api: ['shared', 'settings', 'platform', 'navigation', 'map', 'api'],
  models: ['shared', 'settings', 'navigation', 'api', 'models'],
  widgets: ['shared', 'settings', 'platform', 'navigation', 'map', 'api', 'models', 'widgets'],
  pages: [
    'shared',
    'settings',
    'platform',
    'navigation',
    'map',
    'api',
    'models',
    'widgets',
    'services',
    'packages',
    'pages',
  ],
  services: ['shared', 'settings', 'platform', 'navigation', 'map', 'api', 'models', 'widgets', 'services'],
  packages: [
    'shared',
    'settings',
    'platform',
    'navigation',
    'map',
    'api',
    'models',
    'widgets',
    'services',
    'packages',
    'booking',
    'pay',
    'car',
  ],
  app: [
    'shared',
    'settings',
    'platform',
    'navigation',
    'map',
    'api',
    'models',
    'widgets',
    'services',
    'packages',
    'pages',
    'app',
    'start',
    'workshop',
  ],
  // Trial pages for people who work on the app, and for the browser tests.
  workshop: ['shared', 'settings', 'platform', 'navigation', 'map', 'api', 'models', 'widgets', 'services', 'workshop'],
  booking: ['shared', 'platform', 'navigation', 'booking', 'pay'],
  pay: ['shared', 'platform', 'navigation', 'pay'],
  car: ['shared', 'platform', 'navigation', 'car', 'pay'],
};

export default tseslint.config(
  {
    ignores: [
      'dist/',
      'dist-dev/',
      'dist-bench/',
      'out-tsc/',
      '.angular/',
      'node_modules/',
      'playwright-report/',
      'test-results/',
    ],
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
      'no-restricted-imports': [
        'error',
        {
          name: '@ionic/angular',
          message:
            "Import each element from its own file, as '@ionic/angular/ion-content': this one brings all of them into the first download.",
        },
      ],
    },
  },
  {
    // The reference uses the kit as its guide shows.
    files: ['bench/reference/**/*.ts'],
    rules: { 'no-restricted-imports': 'off' },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { boundaries },
    settings: {
      'import/resolver': { typescript: { project: 'tsconfig.test.json' } },
      'boundaries/include': ['src/**/*.ts'],
      'boundaries/ignore': ['**/*.test.ts', 'src/main.ts'],
      'boundaries/elements': [
        { type: 'settings', mode: 'full', pattern: 'src/settings.ts' },
        { type: 'map', mode: 'full', pattern: 'src/app/pages.ts' },
        { type: 'navigation', mode: 'full', pattern: 'src/app/navigation/**/*' },
        { type: 'platform', mode: 'full', pattern: 'src/app/platform/**/*' },
        { type: 'services', mode: 'full', pattern: 'src/app/services/**/*' },
        { type: 'packages', mode: 'full', pattern: 'src/app/packages/**/*' },
        ...['shared', 'start', 'api', 'models', 'widgets', 'pages', 'booking', 'pay', 'car', 'workshop', 'app'].map(
          (type) => ({ type, mode: 'full', pattern: `src/${type}/**/*` }),
        ),
      ],
    },
    rules: {
      // Beans are plain classes with constructor injection in tests; `inject()` is preferred but not forced.
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      'boundaries/element-types': [
        'error',
        {
          default: 'disallow',
          message: '${file.type} may not import ${dependency.type}',
          rules: [
            ...Object.entries(layers).map(([from, allow]) => ({ from, allow })),
            // The map of the app names the types of page parameters; the pages themselves load on first use.
            { from: 'map', allow: ['pages', 'widgets', 'models', 'app', 'services'], importKind: 'type' },
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
);
