/** Thrown when a server refuses a request. `errorText` returns its `msg`. */
export class Refusal<Code = number | string> extends Error {
  constructor(
    readonly code: Code,
    readonly msg: string,
  ) {
    super(msg);
  }
}
