export * from './back-button';
export * from './hooks';
export * from './navigation';
export * from './overlays';
export * from './page';
export * from './page-stack';
export * from './page-stack-outlet';
export * from './provide-navigation';
