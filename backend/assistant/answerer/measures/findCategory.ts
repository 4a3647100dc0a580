import { useTool } from '../../tools/defineTool.ts';
import { lookUpName } from '../../tools/lookUpName.ts';
import type { RunTool } from '../../types.ts';

/** The default category of this name, if the household still has one. */
export async function findCategory(
  runTool: RunTool,
  name: 'subscriptions' | 'paychecks' | 'cash & atm' | 'credit card payment',
) {
  const { data } = await useTool(runTool, lookUpName, { name, kinds: ['category'] });
  return data.matches.length > 0 ? data.matches.map(({ id }) => id) : undefined;
}
