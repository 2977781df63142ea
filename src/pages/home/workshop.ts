/*
 * Offers the list-style home page to the workshop as one labelled line.
 */
import { line } from '@workshop/line';
import { listIndexTplPage } from './pages';

export const lines = [line('列表式首页', listIndexTplPage)];
