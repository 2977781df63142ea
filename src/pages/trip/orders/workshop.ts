import { type Line } from '@workshop/line';

export const lines: Line[] = [];
