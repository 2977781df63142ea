export * from './hooks';
export * from './navigation';
export * from './overlays';
export * from './page';
export * from './page-stack';
