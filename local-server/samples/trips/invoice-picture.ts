/*
 * Draws an invoice as an SVG string, with four labelled rows in a ruled box and a stamp on top.
 */
import { InvoiceFeeTypeNames } from '@models/trip/invoice.enums';
import { type TripDetailInvoice } from '../../tables/trips/invoices';
import { yunling } from '../people';

/**
 * The fixed time zone keeps the printed day the same, wherever the server runs.
 */
const days = new Intl.DateTimeFormat('zh-CN', { timeZone: 'Asia/Shanghai', dateStyle: 'long' });

export function drawInvoice({ type, totalMoney, invoiceDateTime }: TripDetailInvoice): string {
  const lines = [
    ['购买方', yunling],
    ['项目', InvoiceFeeTypeNames[type]],
    ['开票日期', days.format(invoiceDateTime)],
    ['价税合计', `¥${totalMoney.toFixed(2)}`],
  ].map(([label, value], at) => {
    // Baselines are at 168, 232, 296 and 360. The rules of the box below lie 24 lower, at 192, 256
    // and 320, and its bottom edge at 384, so a change of the step has to be made in both places.
    const y = 168 + at * 64;
    return `<text x="60" y="${y}" fill="#a2552c">${label}</text><text x="212" y="${y}" fill="#2a2b36">${value}</text>`;
  });
  // SVG paints in document order: the paper has to come first, and the stamp last. The stamp is
  // partly transparent, so text beneath it shows through, and it turns around its own centre at
  // 580, 336.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="720" height="432" font-family="serif" font-size="24">
  <path fill="#fdf9f0" d="M0 0h720v432H0z" />
  <text x="360" y="72" fill="#a2552c" font-size="34" text-anchor="middle">电子发票（样张）</text>
  <path fill="none" stroke="#a2552c" stroke-width="1.5" d="M210 88h300M210 94h300M40 128h640v256H40zM40 192h640M40 256h640M40 320h640M188 128v256" />
  ${lines.join('\n  ')}
  <g transform="rotate(-10 580 336)" opacity=".7">
    <ellipse cx="580" cy="336" rx="82" ry="52" fill="none" stroke="#d62f2f" stroke-width="4" />
    <text x="580" y="344" fill="#d62f2f" text-anchor="middle">发票专用章</text>
  </g>
</svg>`;
}
