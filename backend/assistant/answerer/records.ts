import { isRecorded } from '../../transactions/records.ts';
import { linkBlock } from '../blocks/blocks.ts';
import { listBalances } from '../tools/accounts.ts';
import { useTool } from '../tools/defineTool.ts';
import type { Answer, RunTool } from '../types.ts';
import type { Period } from './periods.ts';
import { compose, formatDay } from './sentences.ts';

/** Says so where a sum can't be that of the whole period. */
export const tellOfGap = ({ startDate }: Period, recordsBegin: string | undefined) =>
  recordsBegin && !isRecorded(startDate, recordsBegin) && `Your records begin on ${formatDay(recordsBegin)}.`;

/** The answer where nothing was found. A household without accounts is told how to begin instead. */
export async function composeNothing(runTool: RunTool, ...nothing: Parameters<typeof compose>): Promise<Answer> {
  const { accounts } = (await useTool(runTool, listBalances, {})).data;
  const [subject, [first]] = nothing;
  const say = () => (first || '').replace(/\.$/, '');
  if (accounts.length > 0) return { ...compose(...nothing), isNothing: true, figure: { amount: 0, say, when: '' } };
  return compose(
    subject,
    ['You have no accounts here yet. Once you add one, I can tell you what you earn and spend, own and owe.'],
    linkBlock('/accounts', 'Add an account', 'Link a bank, or enter a balance yourself'),
  );
}
