// Small scripts that run once, in this order, before the app's own code.
export {};
