import { type Department } from './company/department';

/** Gives each slot of `ModelRegistry` the type of its class. */
declare module '@api/model' {
  interface ModelSlots {
    department: Department;
  }
}
