/** What the tests use of the independent implementation of the remote-call protocol. */
declare module 'dnode' {
  export default function dnode(offered: object, options: { weak: false }): NodeJS.ReadWriteStream;
}
