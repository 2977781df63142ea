/** The part of `dnode` that the tests use. It is an independent implementation of the remote-call protocol. */
declare module 'dnode' {
  export default function dnode(offered: object, options: { weak: false }): NodeJS.ReadWriteStream;
}
