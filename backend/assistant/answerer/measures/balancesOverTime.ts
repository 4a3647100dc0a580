import { readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import { bold, formatGap, listAmounts } from '../sentences.ts';
import { tellLevels } from './levels.ts';
import { describePlaces, findSide, isOfCash, tellEach, toSay, toSide } from './sides.ts';

/** A balance as it has changed, or on the day on which it was highest: "How has our net worth changed in March?" */
export const follow = async (ask: Ask) =>
  tellLevels(ask, async ({ startDate, endDate }, isDaily) => {
    const { matches, runTool } = ask;
    const side = findSide(ask);
    const all = ask.about.includes('assets') && matches.length === 0 ? { isOwed: false } : {};
    const own = isOfCash(ask) ? { types: ['depository'] } : all;
    const search = { ...toSide(ask.filters, side), ...own, startDate, endDate, isDaily: isDaily || undefined };
    const { data, blocks } = await useTool(runTool, readNetWorth, search);
    const isOwed = side !== 'worth' && (data?.last.balance ?? 0) < 0;
    // A debt that shrinks is a gain for the net worth, and less of a debt.
    const parts = data?.largestChanges.map(({ name, change }) => ({ name, amount: isOwed ? -change : change })) ?? [];
    return {
      subject: joinNames(matches.map(({ name }) => name)) || (side === 'worth' ? 'Net worth' : 'Accounts'),
      points: (data?.days ?? []).map(({ date, balance }) => ({ date, amount: isOwed ? -balance + 0 : balance })),
      say: (isNow) =>
        side === 'worth'
          ? (amount, rest = '') => `Your net worth${describePlaces(ask)} ${isNow ? 'is' : 'was'} ${bold(amount)}${rest}`
          : toSay(ask, data?.accounts ?? [], isOwed, isNow),
      causes: [
        side !== 'worth' && tellEach(ask, data?.accounts ?? []),
        parts.length > 1 && `What changed most: ${listAmounts(parts, ({ amount }) => formatGap(amount))}.`,
      ],
      parts,
      blocks,
    };
  });
