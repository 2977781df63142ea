/** What a server says in place of what it was asked for. `errorText` gives its `msg`. */
export class Refusal<Code = number | string> extends Error {
  constructor(
    readonly code: Code,
    readonly msg: string,
  ) {
    super(msg);
  }
}
