import { block } from '../blocks.ts';
import type { MakePage } from './page.ts';

/** A month ends with a screen of the app's own, a year with this page. */
export const endPage: MakePage = ({ totals }, { name, unit }) =>
  unit === 'year' && totals.count > 0
    ? {
        analyticsName: 'end',
        blocks: [
          block('GroupBlock', {
            centered: true,
            children: [
              block('SuccessBlock', {}),
              block('TextBlock', { content: `That was ${name}!`, fontSize: 24, fontWeight: '500' }),
              block('TextBlock', { content: 'Here’s to the next one.' }),
            ],
          }),
        ],
      }
    : undefined;
