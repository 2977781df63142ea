import { type ModelClass, type ModelObject, type RemoteEntity, type SlotName } from '@api/model';
import { Department } from './company/department';

interface Entity extends RemoteEntity {
  type: ModelClass<ModelObject>;
}

/** Every entity that has a store: its class, and the servers' module with the operations get, find, create, update, delete. */
export const entityTable = {
  department: {
    type: Department,
    modname: 'department',
    funcs: ['getDepartment', 'getDepartments', 'createDepartment', 'updateDepartment', 'deleteDepartment'],
  },
} satisfies Partial<Record<SlotName, Entity>>;

export type EntityName = keyof typeof entityTable;
