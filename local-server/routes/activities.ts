import { type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { activities } from '../tables/activities';

const base = '/api/v1/java/java-chengfan-activity';

export default {
  /** Without an id, returns all activities. The reply has no `code` and `data`. */
  [`POST ${base}/activity/execute/findActivity`]: ({ db }, { body }: HttpRequest<{ id?: string }>) => {
    const where = body?.id ? { id: body.id } : {};
    return Response.json(db.table(activities).find({ where, order: [['createdAt', 'desc']] }));
  },
} satisfies Routes;
