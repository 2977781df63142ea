/*
 * Sends the picture of an invoice to a person whose login is in the address, with 401 without a
 * login and 404 without a picture.
 */
import { open, type Routes } from '../access/operations';
import { loginOfText } from '../access/logins';
import { files } from '../tables/files';
import { tripDetailInvoices } from '../tables/trips/invoices';

export default {
  /** An `<img>` element can't send headers, so the address contains the login. */
  'GET /trip-detail/:tripDetailId/invoice/:pictureFileId': open((context, { params, query }) => {
    const { db, guarded } = context;
    const login = loginOfText(db, query.get('authstr') ?? '');
    if (!login) return new Response(null, { status: 401 });
    context.signIn(login);
    // Queried after the sign-in, and both ids must match one invoice, so a file's id alone isn't
    // enough.
    const [invoice] = guarded(tripDetailInvoices).all({ where: params });
    const file = db.table(files).get(invoice?.pictureFileId);
    return file ? new Response(file.picture) : new Response(null, { status: 404 });
  }),
} satisfies Routes;
