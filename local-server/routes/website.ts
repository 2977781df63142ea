import { open, type Routes } from '../access/operations';

const terms = `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8" />
  <title>澄帆服务条款</title>
  <h1>澄帆服务条款</h1>
  <p>条款全文见官网。</p>
</html>`;

export default {
  /** The terms on the website of 澄帆商旅, to which the registration page links. */
  'GET /company/clause': open(() => new Response(terms, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })),
} satisfies Routes;
