/** An independent implementation of the remote-call protocol, for the tests. */
declare module 'dnode' {
  export default function dnode(offered: object, options: { weak: false }): NodeJS.ReadWriteStream;
}
