import { useTool } from '../../tools/defineTool.ts';
import { lookUpName } from '../../tools/lookUpName.ts';
import type { RunTool } from '../../types.ts';

/** The default category of this name. Without it, the name is an id that nothing matches. */
export async function findCategory(
  runTool: RunTool,
  name: 'subscriptions' | 'paychecks' | 'cash & atm' | 'credit card payment',
) {
  const { matches } = (await useTool(runTool, lookUpName, { name, kinds: ['category'] })).data;
  return matches.length > 0 ? matches.map(({ id }) => id) : [name];
}
