import angular from 'angular-eslint';
import boundaries from 'eslint-plugin-boundaries';
import tseslint from 'typescript-eslint';

const belowPages = ['shared', 'settings', 'platform', 'navigation', 'map', 'api', 'models', 'widgets'];

/** What each part of the source tree may import, in whatever way. Everything else is refused. */
const layers = {
  shared: ['shared'],
  settings: [],
  start: ['shared', 'settings', 'start'],
  platform: ['shared', 'settings', 'platform'],
  navigation: ['shared', 'settings', 'platform', 'navigation'],
  // The one file that reaches into the folders of pages: it loads each on first use.
  map: ['shared', 'navigation', 'models', 'widgets', 'pages'],
  api: ['shared', 'settings', 'platform', 'navigation', 'map', 'api'],
  models: ['shared', 'settings', 'navigation', 'api', 'models'],
  widgets: belowPages,
  services: [...belowPages, 'services'],
  packages: [...belowPages, 'services', 'packages', 'booking', 'pay', 'car'],
  pages: [...belowPages, 'services', 'packages', 'pages'],
  app: [...belowPages, 'services', 'packages', 'app', 'start', 'workshop'],
  // Trial pages for people who work on the app, and for the browser tests.
  workshop: [...belowPages, 'services', 'workshop'],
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
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              message:
                "Import each element from its own file, as '@ionic/angular/ion-content': this one brings all of them into the first download.",
            },
          ],
          patterns: [
            {
              regex: '\\.page$',
              allowTypeImports: true,
              message: 'Open pages through their handles, which load them on first use.',
            },
          ],
        },
      ],
    },
  },
  {
    // The reference uses the kit as its guide shows; tests of a page make it themselves.
    files: ['bench/reference/**/*.ts', '**/*.test.ts'],
    rules: { '@typescript-eslint/no-restricted-imports': 'off' },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { boundaries },
    settings: {
      'import/resolver': { typescript: { project: 'tsconfig.test.json' } },
      'boundaries/include': ['src/**/*', 'local-server/**/*'],
      'boundaries/dependency-nodes': ['import', 'dynamic-import', 'export'],
      'boundaries/additional-dependency-nodes': [{ selector: 'TSImportType > Literal', kind: 'type' }],
      'boundaries/ignore': ['**/*.test.ts', 'src/main.ts'],
      'boundaries/elements': [
        { type: 'settings', mode: 'full', pattern: 'src/settings.ts' },
        { type: 'map', mode: 'full', pattern: 'src/app/pages.ts' },
        { type: 'navigation', mode: 'full', pattern: 'src/app/navigation/**/*' },
        { type: 'platform', mode: 'full', pattern: 'src/app/platform/**/*' },
        { type: 'services', mode: 'full', pattern: 'src/app/services/**/*' },
        { type: 'packages', mode: 'full', pattern: 'src/app/packages/**/*' },
        { type: 'local server', mode: 'full', pattern: 'local-server/**/*' },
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
          rules: Object.entries(layers).map(([from, allow]) => ({ from, allow })),
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
);
