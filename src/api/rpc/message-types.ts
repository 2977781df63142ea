import { registerClass, type WireRecord } from './wire';

/** Before an object of the decorated class is sent, all its members whose names begin with "$" are deleted. */
export function regApiType(name: string) {
  return (type: new () => object): void =>
    registerClass(type, name, (message) => {
      const record = message as WireRecord;
      for (const key of Object.keys(record)) if (key.startsWith('$')) delete record[key];
      return Object.assign(record, { __class: name });
    });
}

@regApiType('API.LoginRequest')
export class LoginRequest {
  account!: string;
  timestamp!: Date;
  sign!: string;
}

@regApiType('API.LoginResponse')
export class LoginResponse {
  accountId!: string;
  tokenId!: string;
  token!: string;
}

@regApiType('API.AuthRequest')
export class AuthRequest {
  tokenId!: string;
  timestamp!: Date;
  sign!: string;
}

@regApiType('API.AuthResponse')
export class AuthResponse {
  accountId!: string;
  tokenId!: string;
}

interface Marked {
  required_params?: string[];
  optional_params?: string[];
  __clientExported?: boolean;
}

// Nothing in the app uses this yet.
/** Marks the required and the optional parameters of an operation. */
export function validateApi(operation: object, required: string[], optional?: string[]): void {
  const marked: Marked = operation;
  marked.required_params = required;
  if (optional) marked.optional_params = optional;
}

// Nothing in the app uses this yet.
/** `validateApi` as a method decorator. */
export function requireParams(required: string[], optional?: string[]) {
  return (_owner: object, _name: string, method: PropertyDescriptor): void =>
    validateApi(method.value, required, optional);
}

// Nothing in the app uses this yet.
/** Marks a method and its object as callable by clients. */
export function clientExport(owner: object, _name: string, method: PropertyDescriptor): PropertyDescriptor {
  (owner as Marked).__clientExported = true;
  (method.value as Marked).__clientExported = true;
  return { ...method, enumerable: true };
}
