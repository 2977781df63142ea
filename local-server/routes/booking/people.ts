/*
 * Answers lookups of staff and contacts with reads confined to the caller's own company. The lists
 * first go through `own`, which refuses a foreign company before the table is read. Filters and
 * paging then work in memory on the full, ordered result.
 */
import { ERR } from '@api/errors';
import { type Context } from '../../access/context';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { linkmen } from '../../tables/linkmen';
import { staffs } from '../../tables/staffs';

/** The people for whom the caller can book: colleagues, and contacts outside the company. */
export default {
  'POST /api/v1/staff/byIds': ({ db, company }, { body }: HttpRequest<{ ids?: string[] } | undefined>) =>
    db.table(staffs).find({ where: { id: body?.ids ?? [], companyId: company.id } }),

  'GET /api/v1/staff/ofCompany/:companyId': (context, { params, query }) =>
    pageOf(staffOf(context, params['companyId']), query),

  /** Finds a part of the name, or the beginning of its pinyin or initials. */
  'GET /api/v1/staff/byName/:text'(context, { params, query }) {
    // `pinyin` and `letter` are compared as stored, so they match only where they are lowercase.
    // Text that is blank after trimming matches everyone, because every string includes the empty
    // one.
    const text = params['text'].trim().toLowerCase();
    const found = staffOf(context, query.get('companyId')).filter(
      ({ name, pinyin, letter }) =>
        name.toLowerCase().includes(text) || pinyin?.startsWith(text) || letter?.startsWith(text),
    );
    return pageOf(found, query);
  },

  'GET /api/v1/linkman/ofCompany/:companyId': (context, { params, query }) =>
    pageOf(contactsOf(context, params['companyId']), query),

  /** Returns all matches, not only one page. */
  'GET /api/v1/linkman/byname/:text'(context, { params, query }) {
    const text = params['text'].trim().toLowerCase();
    return contactsOf(context, query.get('companyId')).filter(({ name }) => name.toLowerCase().includes(text));
  },
} satisfies Routes;

function staffOf(context: Context, companyId: string | null) {
  return context.db.table(staffs).find({ where: own(context, companyId), order: 'pinyin' });
}

function contactsOf(context: Context, companyId: string | null) {
  return context.db.table(linkmen).find({ where: own(context, companyId), order: ['createdAt', 'desc'] });
}

/**
 * A missing `companyId` arrives as null and is refused too, so a list never falls back to all
 * companies.
 */
function own({ company }: Context, companyId: string | null): { companyId: string } {
  if (companyId !== company.id) throw ERR.FORBIDDEN();
  return { companyId };
}

/** `offset` is the page number, counted from 1. */
function pageOf<T>(all: T[], query: URLSearchParams): T[] {
  // With `||`, a missing, zero or non-numeric value takes the default: `limit=0` gives 20.
  const [limit, page] = [Number(query.get('limit')) || 20, Number(query.get('offset')) || 1];
  // Page 2 with a limit of 20 is slice(20, 40). A page past the end is empty.
  return all.slice((page - 1) * limit, page * limit);
}
