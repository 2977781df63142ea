type MemberDecorator = (owner: object, name: string, member?: PropertyDescriptor) => void;

/**
 * An operation of the entity that its server runs:
 * `@RemoteCall() getStaffNum!: () => Promise<number>`.
 */
export function RemoteCall(): MemberDecorator {
  return () => {};
}

/** An operation that runs only where the store is local. */
export function LocalCall(): MemberDecorator {
  return () => {};
}
