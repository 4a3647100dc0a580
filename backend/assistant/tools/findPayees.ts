import { difference, partition, uniq, uniqBy } from 'es-toolkit';
import { isDebtType } from '../../../common/rules/accountTypes.ts';
import { ACCOUNT_TYPES } from '../../accounts/accountTypes.ts';
import { listAccounts, type Account } from '../../accounts/accounts.ts';
import { listCategories, readSystemCategoryIds } from '../../categories/categories.ts';
import type { SystemCategory } from '../../categories/defaults.ts';
import type { Scope } from '../../frame/context.ts';
import { displayNameOf, listMembers } from '../../household/members.ts';
import { loadInstitution } from '../../institutions/institutions.ts';
import { selectMatching } from '../../transactions/filters.ts';
import { accountParameters, listAsked } from './accounts.ts';
import { defineTool } from './defineTool.ts';
import { EVERYDAY_WORDS, toWords } from './names.ts';

/** The default category of what is paid for each kind of debt, and how a sentence names all debts of that kind. */
const KINDS = {
  mortgage: 'all home loans',
  auto_payment: 'all car loans',
  loan_repayment: 'all loans that aren’t for a home or a car',
  credit_card_payment: 'all credit cards',
} satisfies Partial<Record<SystemCategory, string>>;
type Kind = keyof typeof KINDS;

const LOANS: Partial<Record<string, Kind>> = { mortgage: 'mortgage', home_equity: 'mortgage', auto: 'auto_payment' };

const kindOf = ({ type, subtype }: Pick<Account, 'type' | 'subtype'>): Kind =>
  type === 'credit' ? 'credit_card_payment' : (LOANS[subtype] ?? 'loan_repayment');

/** Words that tell no debt from another, since they stand in the names of many. */
const COMMON_WORDS = [
  ...ACCOUNT_TYPES.flatMap(({ display, possibleSubtypes }) =>
    [display, ...possibleSubtypes.map((subtype) => subtype.display)].flatMap(toWords),
  ),
  ...EVERYDAY_WORDS,
];

/** The categories in which payments for a kind of debt may be: its own, more general ones, and those that say nothing of it. */
async function readCategories(scope: Scope, kind: Kind) {
  const categoryIdOf = await readSystemCategoryIds(scope);
  const type = kind === 'credit_card_payment' ? 'transfer' : 'expense';
  const open = (await listCategories(scope)).filter(
    (category) => category.type === type && [null, 'uncategorized'].includes(category.systemCategory),
  );
  return {
    own: categoryIdOf(kind),
    general: categoryIdOf(type === 'transfer' ? 'transfer' : 'loan_repayment'),
    open: open.map(({ id }) => id),
  };
}

/** Gives each debt of a kind those who are paid for it and for no other, as far as anything tells. */
async function assignPayees(scope: Scope, debts: Account[], categories: Awaited<ReturnType<typeof readCategories>>) {
  const { own, general, open } = categories;
  const rows = await selectMatching(scope, { categories: uniq([own, general, ...open]), debitsOnly: true })
    .innerJoin('merchant', 'merchant.id', 'transaction.merchantId')
    .select(['merchant.id', 'merchant.name', 'transaction.categoryId'])
    .distinct()
    .execute();
  const [sorted, unsorted] = partition(
    rows.map((row) => ({ ...row, words: toWords(row.name) })),
    ({ categoryId }) => categoryId === own || categoryId === general,
  );
  const members = (await listMembers(scope)).flatMap((user) => toWords(`${displayNameOf(user)} ${user.name}`));
  const listTelling = (name = '') =>
    difference(toWords(name), [...COMMON_WORDS, ...members]).filter((word) => /\p{L}/u.test(word));

  /** "Honda Financial" is called like the Honda Loan. The first word that names anybody decides. */
  async function findNamesakes({ name, credentialId }: Account) {
    const words = listTelling(name);
    const bank = await loadInstitution(scope, credentialId);
    const word = [...words, ...listTelling(bank?.name)].find((each) => sorted.some((row) => row.words.includes(each)));
    if (word) return sorted.filter((row) => row.words.includes(word));
    // What nobody has sorted may be for anything, so it takes the whole name.
    return unsorted.filter((row) => words.length > 0 && difference(words, row.words).length === 0);
  }

  const claims = new Map(
    await Promise.all(debts.map(async (debt) => [debt.id, uniqBy(await findNamesakes(debt), ({ id }) => id)] as const)),
  );
  const claimed = [...claims.values()].flat();
  const isAlone = ({ id }: { id: string }) => claimed.filter((payee) => payee.id === id).length === 1;
  // Where debts without a namesake outnumber the lenders that are left for them, one of the others is paid for several.
  const [taken, free] = partition(
    uniqBy(
      sorted.filter(({ categoryId }) => categoryId === own),
      ({ id }) => id,
    ),
    ({ id }) => claimed.some((payee) => payee.id === id),
  );
  const nameless = [...claims.values()].filter(({ length }) => length === 0);
  const isShared = taken.length > 0 && nameless.length > free.length;
  return new Map([...claims].map(([id, found]) => [id, !isShared && found.every(isAlone) ? found : []]));
}

export const findPayees = defineTool({
  name: 'findPayees',
  description:
    'Whom the household pays for some of its loans or cards, by their names. Where that can’t be told, it gives the categories of ' +
    'all such payments, and isForOthers says that these are for other debts as well.',
  parameters: { accounts: accountParameters.accounts, types: accountParameters.types },
  describe: () => ({ title: 'Finding out whom you pay' }),
  async run(scope, { accounts, types = [] }) {
    const asked = (await listAsked(scope, { accounts, types })).filter(({ type }) => isDebtType(type));
    const debts = (await listAccounts(scope)).filter(({ type }) => isDebtType(type));
    const categoryNames = new Map((await listCategories(scope)).map((category) => [category.id, category]));
    // What paid a loan is known without its account, too.
    const kinds = uniq((asked.length > 0 ? asked : types.map((id) => ({ type: id, subtype: id }))).map(kindOf));
    const found = await Promise.all(
      kinds.map(async (kind) => {
        const categories = await readCategories(scope, kind);
        const ofKind = debts.filter((debt) => kindOf(debt) === kind);
        const wanted = asked.filter((debt) => kindOf(debt) === kind);
        const payees = await assignPayees(scope, ofKind, categories);
        const known = wanted.map(({ id }) => payees.get(id) ?? []);
        const isWhole = wanted.length === 0 || wanted.length === ofKind.length;
        const isTold = known.length > 0 && known.every(({ length }) => length > 0);
        const category = categoryNames.get(categories.own);
        return {
          // All debts of a kind are told by their category.
          payees: isTold && !(isWhole && known.length > 1) ? known.flat() : [],
          within: [categories.own, categories.general, ...categories.open],
          isWhole,
          category: {
            id: categories.own,
            name: (!isWhole && category?.systemCategory === kind ? KINDS[kind] : category?.name) ?? '',
          },
        };
      }),
    );
    const isTold = found.every(({ payees }) => payees.length > 0);
    const data = {
      payees: isTold ? found.flatMap(({ payees }) => payees.map(({ id, name }) => ({ id, name }))) : [],
      /** Where payees are told, what they are paid in other categories is for something else. */
      categories: isTold
        ? uniq(found.flatMap(({ within }) => within)).map((id) => ({ id, name: categoryNames.get(id)?.name ?? '' }))
        : found.map(({ category }) => category),
      isForOthers: !isTold && found.some(({ isWhole }) => !isWhole),
    };
    return { data, blocks: [] };
  },
});
