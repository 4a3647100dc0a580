import { listCategories } from '../../categories/categories.ts';
import type { Scope } from '../../frame/context.ts';
import type { MatchFilters } from '../../transactions/filters.ts';
import { amount, day, flag, listOf, oneOf, words, type Arguments } from './defineTool.ts';

/** The id that stands for money that belongs to the whole household. */
export const SHARED = 'shared';

/** Weekends and weekdays, and each day by itself, from Sunday on. */
export const DAYS = [
  ...(['weekends', 'weekdays'] as const),
  ...(['sundays', 'mondays', 'tuesdays', 'wednesdays', 'thursdays', 'fridays', 'saturdays'] as const),
];

/** By their numbers, where 0 is Sunday. */
export const toWeekdays = (days: (typeof DAYS)[number]) =>
  days === 'weekends' ? [0, 6] : days === 'weekdays' ? [1, 2, 3, 4, 5] : [DAYS.indexOf(days) - 2];

/** A review that nobody was asked for. */
export const ANYONE = 'anyone';

/** What narrows transactions down. Every tool that reads them takes these. */
export const filterParameters = {
  startDate: day('The first day; absent for all time'),
  endDate: day('The last day; absent for all time'),
  categories: listOf('Ids of categories or of whole groups of categories'),
  merchants: listOf('Ids of merchants'),
  tags: listOf('Ids of tags'),
  accounts: listOf('Ids of accounts'),
  members: listOf(`Ids of household members, or "${SHARED}" for what belongs to all of them`),
  businesses: listOf('Ids of businesses'),
  search: listOf('Words of the merchant, category, bank statement or notes'),
  except: listOf('Ids of any of these to leave out'),
  days: oneOf('Only these days of the week', DAYS),
  minAmount: amount('The smallest amount in dollars, whichever way the money went'),
  maxAmount: amount('The largest amount in dollars'),
  isFlexible: flag('Only what a household is free to spend or not, and no bills'),
  isRecurring: flag('Only bills and whatever else recurs; false leaves that out'),
  isRepeated: flag('Only those that a card or account was charged twice within a few days'),
  isNew: flag('Only the first payment at each merchant'),
  isPending: flag('Only those that a bank has not settled yet'),
  needsReview: flag('Only those that wait for a review'),
  reviewer: words(`Only those that wait for a review by this member, by id, or "${ANYONE}" where nobody is named`),
};

export type FilterArguments = Arguments<typeof filterParameters>;

/** A group of categories stands for its categories. One without any stays an id that nothing matches. */
export async function toCategoryIds(scope: Scope, ids: string[]) {
  const categories = await listCategories(scope);
  return ids.flatMap((id) => {
    const members = categories.filter(({ groupId }) => groupId === id);
    return members.length > 0 ? members.map((category) => category.id) : id;
  });
}

export const toOwnershipSet = (members: string[]) => ({
  userIds: members.filter((id) => id !== SHARED),
  includeJointlyOwned: members.includes(SHARED),
});

const toBusinesses = (ids: string[]) => ({ businessEntityIds: ids });

/** Ids tell by themselves what they are of. */
const toExcept = async (scope: Scope, ids: string[]): Promise<MatchFilters> => ({
  categories: await toCategoryIds(scope, ids),
  merchants: ids,
  tags: ids,
  accounts: ids,
  ownershipSet: toOwnershipSet(ids),
  businessEntitySet: toBusinesses(ids),
});

/** Like the dashboard's card, a review looks at hidden transactions too. */
const toReview = ({ needsReview, reviewer }: FilterArguments): MatchFilters => ({
  ...((needsReview ?? reviewer) && { needsReview: true, transactionVisibility: 'all_transactions' }),
  ...(reviewer && (reviewer === ANYONE ? { needsReviewUnassigned: true } : { needsReviewByUser: reviewer })),
});

export async function toFilters(scope: Scope, args: FilterArguments): Promise<MatchFilters> {
  const { startDate, endDate, categories, merchants, tags, accounts, members, businesses, except, days, search } = args;
  return {
    startDate,
    endDate,
    merchants,
    tags,
    accounts,
    categories: categories?.length ? await toCategoryIds(scope, categories) : undefined,
    ownershipSet: members && toOwnershipSet(members),
    businessEntitySet: businesses?.length ? toBusinesses(businesses) : undefined,
    except: except?.length ? await toExcept(scope, except) : undefined,
    weekdays: days && toWeekdays(days),
    search: search?.join(' '),
    absAmountGte: args.minAmount,
    absAmountLte: args.maxAmount,
    budgetVariability: args.isFlexible ? 'flexible' : undefined,
    isRecurring: args.isRecurring,
    isRepeated: args.isRepeated,
    isNew: args.isNew,
    isPending: args.isPending,
    ...toReview(args),
  };
}
