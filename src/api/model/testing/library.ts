import { API } from '../../rpc/client';
import { operationsOf } from '../../rpc/remote-call';
import {
  Create,
  type Creates,
  Field,
  KindOf,
  LocalCall,
  ModelObject,
  ModelRegistry,
  ModelRemoteOld,
  Reference,
  RemoteCall,
  RemoteLookup,
  ResolveRef,
  Table,
  TableExtends,
  TableIndex,
  Types,
  UUIDV1,
  type Values,
} from '..';

// Entities that use every declaration of the model layer, and a server for them.

@Table(ModelRegistry.essay, 'library.Shelf')
export class Shelf extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING }) room?: string;
  belowId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.essay) below?: Shelf | null;
}

@TableIndex(['title', 'printedAt'])
@TableIndex('shelfId', { unique: true })
@Table(ModelRegistry.budgetFeedback, 'bookTrade.Book')
export class Book extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50), defaultValue: '' }) title!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) kind!: number;
  @Field({ type: Types.JSONB, defaultValue: () => [] }) tags!: string[];
  @Field({ type: Types.DATE }) printedAt?: Date | null;
  shelfId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.essay) shelf?: Shelf | null;
  ownerId?: string | null;

  @Create() static create: Creates<Book>;

  @Reference({ type: Types.UUID })
  async getOwner(id?: string): Promise<string> {
    return `owner ${id}`;
  }
  setOwner(_owner: Shelf): void {}

  @RemoteCall() lend!: (to: string, days: number) => Promise<unknown>;
  @RemoteCall() static inventory: () => Promise<unknown>;
  @RemoteLookup() getReaders!: () => Promise<unknown>;
  @LocalCall() burn!: () => Promise<void>;
}

@TableExtends(Book, 'book', 'kind', [1, 2])
@Table(ModelRegistry.ddtalkUser, 'bookTrade.Novel')
export class Novel extends KindOf<Book>() {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.STRING }) hero?: string;
  declare $parents: { book: Book };
}

const classes = { essay: Shelf, budgetFeedback: Book, ddtalkUser: Novel };

/** Connects the classes with a fake server, which keeps records by table and id, and logs all calls. */
export function serve() {
  const records: Record<string, Record<string, Values>> = { Shelf: {}, Book: {}, Novel: {} };
  const calls: [operation: string, argument: unknown][] = [];
  const listeners = new Map<string, () => void>();
  /** `before` runs before each answer, which it can delay or make fail. */
  const server = { records, calls, listeners, before: async (_operation: string): Promise<void> => {} };

  const answer = async (table: string, operation: string, argument: Values) => {
    // The server only gets values that JSON can hold.
    calls.push([`${table}.${operation}`, JSON.parse(JSON.stringify(argument))]);
    await server.before(operation);
    if (operation === 'find') {
      const { offset, limit } = argument as { offset: number; limit: number };
      const ids = Object.keys(records[table]);
      return { ids: ids.slice(offset, offset + limit), count: ids.length };
    }
    const id = (argument['id'] as string) ?? 'new';
    if (operation === 'create' || operation === 'update') {
      records[table][id] = { ...records[table][id], ...argument, id };
    }
    const type = Object.values(classes).find((each) => each.$modelname === table)!;
    return records[table][id] && new type({ ...records[table][id] });
  };
  const operations = ['get', 'find', 'create', 'update', 'delete'];
  const module = (table: string) =>
    Object.fromEntries(
      operations.map((name) => [name, (argument: unknown) => answer(table, name, argument as Values)]),
    );
  vi.spyOn(API, 'module').mockImplementation(((table: string) =>
    operationsOf(table, async () => module(table))) as never);
  vi.spyOn(API, 'addEventListener').mockImplementation((event, listener) => {
    if (!listeners.has(event)) listeners.set(event, listener);
  });

  for (const [slot, type] of Object.entries(classes)) {
    ModelRegistry[slot as keyof typeof classes].setTarget(
      new ModelRemoteOld<ModelObject>(type, { modname: type.$modelname, funcs: operations }),
    );
  }
  return server;
}

export const books = ModelRegistry.budgetFeedback as unknown as ModelRemoteOld<Book>;
export const novels = ModelRegistry.ddtalkUser as unknown as ModelRemoteOld<Novel>;
