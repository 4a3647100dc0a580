/*
 * Lists what can happen to a test household in a year, each under a sentence that also serves as
 * its key. A happening reads the household's state from its database or books, draws its choices
 * from the seeded random of the life, and then acts mostly by sending the app's own operations.
 * Those sent with change throw when the payload carries errors, while those sent with ask let such
 * a refusal pass. Happenings share ids and settings through the life's notes, so one can find the
 * account or bank that an earlier one made, cleared away or broke. An entry also states what must
 * come before it and which parts of earlier months it may alter.
 */
import { recognize } from '../../../common/rules/statements/reading.ts';
import { shiftDay } from '../../frame/dates.ts';
import { addMonths, startOfMonth } from '../../frame/months.ts';
import { SHOPPING, uploadReceipt } from '../receiptHome.ts';
import { linkBank, openPlaid, visitPage } from '../visitBank.ts';
import { readBooks, type Entry } from './books.ts';
import type { Life } from './life.ts';
import { PARTS, type Part } from './past.ts';

/**
 * The action stands beside what it promises. The name in after is plain text that has to match a
 * key of EVENTS letter for letter, as the type checker won't notice a misspelling. An action that
 * resolves to undefined has happened; just false says that it found nothing to act on.
 */
interface Event {
  /** Gives false where there was nothing that it could happen to. */
  happen: (life: Life) => Promise<unknown>;
  /** Not before that has happened. */
  after?: string;
  /**
   * Marks what may happen a single time. The actions that carry it don't look for an earlier run
   * themselves: a second 'a debt is entered' would add another Family Loan and overwrite the noted
   * id of the first.
   */
  isOnce?: boolean;
  /** What it is meant to change of the months before. */
  rewrites?: readonly Part[];
}

const PARSE = 'Web_ParseStatement';

/**
 * Counts the account in the net worth unless the input says otherwise, since the input is spread
 * last. Gives the new id, which callers keep in the notes to find the account again.
 */
async function addAccount(life: Life, input: object) {
  const { account } = await life.change('Mobile_CreateManualAccount', { input: { includeInNetWorth: true, ...input } });
  return (account as { id: string }).id;
}

/**
 * Enters a transaction by hand, dated today unless more holds another date. The amount is signed
 * and in whole currency units, not cents: spending is negative, and money that reaches the account
 * is positive.
 */
async function pay(life: Life, merchantName: string, amount: number, more: object) {
  const input = { merchantName, amount, date: life.today(), ...more };
  const { transaction } = await life.change('Common_CreateTransactionMutation', { input });
  return (transaction as { id: string }).id;
}

/** What an account takes along. What the budgets had and carry on isn't a part of it. */
const OF_ACCOUNTS = PARTS.filter((part) => part !== 'budget' && part !== 'carried');

/** Some transaction of this month, if there is one. */
async function findRecent(life: Life, isWanted: (entry: Entry) => boolean = () => true) {
  // Dates are year-first strings, so comparing them as text puts them in order of time. Parts of a
  // split are passed over by their parentId. Nothing is drawn from the random when no entry is
  // left, and the caller gets undefined.
  const month = startOfMonth(life.today());
  const { listed } = await readBooks(life.home().scope);
  const recent = listed.filter((entry) => entry.date >= month && !entry.parentId && isWanted(entry));
  return recent.length > 0 ? life.random.pick(recent) : undefined;
}

/**
 * Goes through change, so an edit that the app refuses fails the run.
 */
const edit = (life: Life, input: object) => life.change('Mobile_UpdateTransactionDetailScreen', { input });

/**
 * Reads the categories in a fixed order before drawing, because a seed repeats a choice only if
 * the list comes in the same order. The id settles the order of equal names. Two calls in a row
 * may give the same category.
 */
async function pickExpense(life: Life) {
  const { db } = life.home().scope;
  const rows = db
    .selectFrom('category')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .select(['category.id', 'groupId', 'category.name', 'excludeFromBudget'])
    .where('type', '=', 'expense')
    .where('isDisabled', '=', false)
    .orderBy('category.name')
    .orderBy('category.id');
  return life.random.pick(await rows.execute());
}

/**
 * Sorted for the same reason as the categories: the callers that draw from it need a stable order.
 */
async function listMerchants({ home }: Life) {
  const merchants = home().scope.db.selectFrom('merchant').select(['id', 'name']).orderBy('name').orderBy('id');
  return merchants.execute();
}

/** Half a year of rows as a bank writes them. */
function writeHistory(today: string) {
  // Covers the six whole months before this one and leaves the current month out. For a today of
  // 2024-07-15, an ago of 1 writes 2024-06 and an ago of 6 writes 2024-01. The café and the
  // groceries vary by month, from -11.50 and -81.25 in the latest to -16.50 and -86.25 in the
  // earliest, while pay and rent stay the same.
  const rows = [1, 2, 3, 4, 5, 6].flatMap((ago) => {
    const month = addMonths(startOfMonth(today), -ago).slice(0, 7);
    return [
      `${month}-01,HARBOR PAYROLL,3100.00,Paychecks`,
      `${month}-03,OAK STREET RENT,-1200.00,Rent`,
      `${month}-09,SQ *BLUE DOOR CAFE,-${10 + ago}.50,Coffee Shops`,
      `${month}-17,CORNER MARKET 7,-${80 + ago}.25,Groceries`,
    ];
  });
  return ['Date,Description,Amount,Category', ...rows].join('\n');
}

/** All that can happen in a year, by its name. */
export const EVENTS: Record<string, Event> = {
  'history is imported': {
    isOnce: true,
    rewrites: PARTS,
    // The upload gives a session key, which the parsing needs and which is noted so that the
    // import can be taken back later. The account's name matters beyond this event: the salary
    // finds its account by 'Old Checking'. The jobs run last, so that the event doesn't end with
    // work of the import still due.
    async happen(life) {
      const text = writeHistory(life.today());
      const form = new FormData();
      form.append('reading', JSON.stringify(recognize(text, Number(life.today().slice(0, 4))).reading));
      form.append('file', new File([text], 'history.csv', { type: 'text/csv' }));
      const { body } = await life.home().rest<{ session_key: string }>('POST', '/statements', form);
      const account = { name: 'Old Checking', type: 'depository', subtype: 'checking', balance: 2100 };
      life.notes.set('import', body.session_key);
      const accountNameMapping = JSON.stringify({ '': account });
      await life.ask(PARSE, { input: { sessionKey: body.session_key, allowWarnings: true, accountNameMapping } });
      await life.server.runJobs();
    },
  },
  'a bank is linked': {
    isOnce: true,
    rewrites: PARTS,
    happen: ({ home }) => linkBank(home(), ['checking', 'savings', 'creditCard']),
  },
  'a partner joins': {
    isOnce: true,
    happen: (life) => life.invite(),
  },
  'a budget is made': {
    isOnce: true,
    after: 'a bank is linked',
    rewrites: ['budget', 'carried'],
    async happen(life) {
      const startDate = startOfMonth(life.today());
      await life.change('Common_ResetBudget', { input: { startDate } });
    },
  },
  'a plan is changed': {
    after: 'a budget is made',
    // Plans a new amount from this month on or for this month alone, with even odds.
    async happen(life) {
      const { id: categoryId } = await pickExpense(life);
      const amount = life.random.int(0, 900);
      const input = { categoryId, startDate: startOfMonth(life.today()), amount, timeframe: 'month' };
      await life.ask('Common_UpdateBudgetItem', { input: { ...input, applyToFuture: life.random.chance(0.5) } });
    },
  },
  'a category rolls over from now on': {
    after: 'a budget is made',
    async happen(life) {
      const { id } = await pickExpense(life);
      const { db } = life.home().scope;
      // A category that has a rollover row already is left as it is, so this event starts
      // rollovers but doesn't move the start of one.
      if (await db.selectFrom('budgetRollover').select('id').where('categoryId', '=', id).executeTakeFirst())
        return false;
      const input = { id, rolloverEnabled: true, rolloverStartMonth: startOfMonth(life.today()) };
      await life.change('Mobile_UpdateCategoryMutation', { input });
    },
  },
  'the budget gets another system': {
    after: 'a budget is made',
    async happen(life) {
      // Nothing is noted before the first run, which therefore goes to fixed_and_flex; later runs
      // switch back and forth. The flexible budget's event reads the same note, so the two have to
      // agree on its name and values.
      const isFlex = life.notes.get('system') === 'fixed_and_flex';
      const budgetSystem = isFlex ? 'groups_and_categories' : 'fixed_and_flex';
      await life.ask('Mobile_UpdateBudgetSettings', { input: { budgetSystem } });
      life.notes.set('system', budgetSystem);
    },
    rewrites: ['carried'],
  },
  'a category becomes fixed, flexible or non-monthly': {
    after: 'a budget is made',
    async happen(life) {
      const { id } = await pickExpense(life);
      const budgetVariability = life.random.pick(['fixed', 'flexible', 'non_monthly']);
      await life.change('Mobile_UpdateCategoryMutation', { input: { id, budgetVariability } });
    },
    rewrites: ['carried'],
  },
  'the flexible budget is changed': {
    after: 'a budget is made',
    async happen(life) {
      // Holds back until the switch of systems has noted fixed_and_flex, and again after a switch
      // away from it.
      if (life.notes.get('system') !== 'fixed_and_flex') return false;
      const input = { startDate: startOfMonth(life.today()), amount: life.random.int(500, 3000) };
      await life.change('Common_UpdateFlexBudgetMutation', {
        input: { ...input, applyToFuture: life.random.chance(0.5) },
      });
    },
  },
  'money is moved between budgets': {
    after: 'a budget is made',
    async happen(life) {
      // The two draws wait for each other, so a seed gives the same from and to each time. They
      // may turn out to be one category, and the request is sent even then.
      const [from, to] = [await pickExpense(life), await pickExpense(life)];
      // Which is refused where the first has less, or shares the flexible budget.
      await life.ask('Mobile_MoveMoneyScreenMutation', {
        input: { fromCategoryId: from.id, toCategoryId: to.id, amount: 10, startDate: startOfMonth(life.today()) },
      });
    },
  },
  'what a budget carries on is typed': {
    after: 'a category rolls over from now on',
    rewrites: ['carried'],
    async happen(life) {
      const { id: categoryId } = await pickExpense(life);
      // May be below zero, so that a category can also begin with a debt from earlier months.
      const startingBalance = life.random.int(-50, 200);
      // Which is refused where nothing rolls over.
      await life.ask('Mobile_ResetRolloverMutation', {
        input: { categoryId, startMonth: startOfMonth(life.today()), startingBalance },
      });
    },
  },
  'a goal is set': {
    isOnce: true,
    async happen(life) {
      await life.change('Common_CreateSavingsGoals', {
        input: { goals: [{ name: 'Trip', type: 'savings', targetAmount: 2000, plannedMonthlyContribution: 150 }] },
      });
    },
  },
  'money is put aside': {
    after: 'a goal is set',
    // One goal is enough to look for, as 'a goal is set' happens once and creates one. While it is
    // archived, nothing is put aside.
    async happen(life) {
      const { db } = life.home().scope;
      const goal = await db.selectFrom('savingsGoal').select(['id', 'archivedAt']).executeTakeFirstOrThrow();
      if (goal.archivedAt) return false;
      const { accounts } = await life.home().graphql<{
        accounts: { id: string; availableBalanceForGoalsUnmemoized: number; type: { name: string } }[];
      }>('{ accounts { id availableBalanceForGoalsUnmemoized type { name } } }');
      // The threshold goes with the amount drawn below: an account with more than 100 free can
      // cover a contribution of at most 100. The first account that fits is taken, with no draw.
      const account = accounts.find(
        ({ type, availableBalanceForGoalsUnmemoized: free }) => type.name === 'depository' && free > 100,
      );
      if (!account) return false;
      const input = { id: goal.id, accountId: account.id, amount: life.random.int(5, 100), date: life.today() };
      await life.change('Common_ContributeToSavingsGoal', { input });
    },
  },
  'a goal is put away, or taken up again': {
    after: 'a goal is set',
    // Turns the goal's state around: archivedAt decides which of the two operations is sent.
    async happen(life) {
      const goals = life.home().scope.db.selectFrom('savingsGoal').select(['id', 'archivedAt']);
      const { id, archivedAt } = await goals.executeTakeFirstOrThrow();
      await life.change(archivedAt ? 'Common_UnarchiveSavingsGoal' : 'Common_ArchiveSavingsGoal', { input: { id } });
    },
  },
  'a debt is entered': {
    isOnce: true,
    rewrites: ['balances'],
    // The id is noted as 'loan', which is how the later payments toward it find the account.
    async happen(life) {
      const loan = { name: 'Family Loan', type: 'loan', subtype: 'student', displayBalance: 4000 };
      life.notes.set('loan', await addAccount(life, loan));
    },
  },
  'a debt is planned for': {
    after: 'a debt is entered',
    // Takes the debts from the app's own plan and does nothing when it lists none. The planned
    // payment of one debt is stored first, so that it is in place when the projection over all the
    // listed debts is saved to the budget.
    async happen(life) {
      const { debtPaydownPlan } = await life.ask<{
        debtPaydownPlan: { debtAccountProjections: { account: { id: string } }[] };
      }>('Common_DebtPaydownPlan');
      const debts = debtPaydownPlan.debtAccountProjections.map(({ account }) => account.id);
      if (debts.length === 0) return false;
      const plannedPayment = life.random.int(50, 400);
      await life.change('Common_UpdateAccount', { input: { id: life.random.pick(debts), plannedPayment } });
      const debtPaydownMethod = life.random.pick(['planned', 'snowball', 'avalanche']);
      await life.change('Common_SaveDebtPaydownProjectionToBudget', {
        input: { accountIdsToInclude: debts, debtPaydownMethod, additionalMonthlyPayment: life.random.int(0, 200) },
      });
    },
  },
  'a debt leaves the plan, or comes back': {
    after: 'a debt is entered',
    // Reads the current flag and sends its opposite, so repeated runs take debts out and bring
    // them back.
    async happen(life) {
      const { debtAccounts } = await life.home().graphql<{
        debtAccounts: { id: string; excludeFromDebtPaydown: boolean }[];
      }>('{ debtAccounts { id excludeFromDebtPaydown } }');
      if (debtAccounts.length === 0) return false;
      const { id, excludeFromDebtPaydown: isLeftOut } = life.random.pick(debtAccounts);
      await life.change('Common_UpdateAccount', { input: { id, excludeFromDebtPaydown: !isLeftOut } });
    },
  },
  'a debt is paid toward': {
    after: 'a debt is entered',
    // Passes when the loan is the account that is cleared away at the moment. The payment is
    // positive because it arrives on the loan's account. Linking it to the paydown budget takes a
    // second step, which needs the id that the first one gives.
    async happen(life) {
      const accountId = life.notes.get('loan');
      if (!accountId || life.notes.get('gone') === accountId) return false;
      const categoryId = await life.categoryId('loan_repayment');
      const id = await pay(life, 'Family', life.random.int(20, 300), {
        accountId,
        categoryId,
        shouldUpdateBalance: true,
      });
      await edit(life, { id, isLinkedToPaydownBudget: true });
    },
    rewrites: ['balances'],
  },
  'bills are found': {
    after: 'a bank is linked',
    rewrites: ['bills'],
    async happen(life) {
      // Which the app lets nobody do twice within an hour.
      if (life.notes.get('bills') === life.today()) return false;
      // The clock stands at noon for the whole day, so a second search on the same day would fall
      // within that hour. The note is replaced on the next day that the event happens.
      life.notes.set('bills', life.today());
      await life.ask('Common_TriggerRecurringMerchantSearch');
      await life.server.runJobs();
      const streams = life.home().scope.db.selectFrom('recurringStream').select('id');
      // The jobs have to run before this, as the search leaves its finds to them. Each stream
      // still pending is then approved, while those reviewed before keep their status.
      for (const { id: streamId } of await streams.where('reviewStatus', '=', 'pending').execute()) {
        await life.change('Common_ReviewStream', { input: { streamId, reviewStatus: 'approved' } });
      }
    },
  },
  'a bill has ended': {
    after: 'bills are found',
    async happen(life) {
      const streams = life.home().scope.db.selectFrom('recurringStream').select('id').where('isActive', '=', true);
      // Ordered by id, so that the draw below doesn't hang on the order in which the database
      // gives its rows.
      const rows = await streams.orderBy('id').execute();
      if (rows.length === 0) return false;
      await life.change('Common_MarkAsNotRecurring', { streamId: life.random.pick(rows).id });
    },
    rewrites: ['bills'],
  },
  'a rule is made': {
    // Starts from an entry of this month, so that the rule names a merchant the household really
    // has. In about three of ten cases the rule also works on existing transactions, which is why
    // earlier months may change.
    async happen(life) {
      const entry = await findRecent(life);
      if (!entry) return false;
      const merchant = (await listMerchants(life)).find(({ id }) => id === entry.merchantId);
      const input = {
        merchantNameCriteria: [{ operator: 'equals', value: merchant?.name }],
        setCategoryAction: (await pickExpense(life)).id,
        applyToExistingTransactions: life.random.chance(0.3),
      };
      await life.change('Common_CreateTransactionRuleMutationV2', { input });
    },
    rewrites: ['spending', 'budget', 'carried', 'bills'],
  },
  'a receipt is scanned': {
    async happen(life) {
      // Wants more than 1.00 spent, since 50 cents go to the second item and the first should
      // remain the larger one.
      const entry = await findRecent(
        life,
        ({ type, cents, pending }) => type === 'expense' && cents < -100 && !pending,
      );
      if (entry) {
        const total = -entry.cents;
        // Prices are in cents and add up to the purchase exactly: an entry of -1250 gives a total
        // of 1250, with items of 1200 and 50. With the same date and total, the receipt fits that
        // purchase.
        const parts = [total - 50, 50].map((price) => ({
          title: `Soap for ${price}`,
          quantity: 1,
          price,
          total: price,
        }));
        life.receipt = { ...SHOPPING, date: entry.date, items: parts, subtotal: total, tax: 0, total };
      }
      // Happens even without a fitting purchase; the life then keeps the receipt it had. The order
      // matters: the sync's id is needed for the upload, the file has to be there before the sync
      // starts, and the jobs then do its work.
      const { retailSync } = await life.change('Common_CreateRetailSync', { input: { vendor: 'user_import' } });
      const { id } = retailSync as { id: string };
      await uploadReceipt(life.home(), id);
      await life.change('Common_StartRetailSync', { syncId: id });
      await life.server.runJobs();
    },
  },
  'somebody pays in cash': {
    // The wallet is made at the first cash payment and used again through its note. There is no
    // look at 'gone' here, because the event that clears an account away leaves the wallet out.
    async happen(life) {
      const accountId =
        life.notes.get('wallet') ??
        (await addAccount(life, { name: 'Wallet', type: 'depository', subtype: 'cash', displayBalance: 300 }));
      life.notes.set('wallet', accountId);
      const categoryId = (await pickExpense(life)).id;
      // Draws whole cents and divides them, so that no amount has a fraction of a cent: 1234
      // becomes -12.34.
      await pay(life, life.random.pick(['Bakery', 'Kiosk', 'Market Hall']), -life.random.int(100, 6000) / 100, {
        accountId,
        categoryId,
        shouldUpdateBalance: true,
      });
    },
    rewrites: ['balances'],
  },
  'a salary comes, now and then another one': {
    // Finds the account by the name that the import gave it, and passes when it isn't there or is
    // cleared away.
    async happen(life) {
      const { db } = life.home().scope;
      const account = await db.selectFrom('account').select('id').where('name', '=', 'Old Checking').executeTakeFirst();
      if (!account || life.notes.get('gone') === account.id) return false;
      // Begins at the 3100 of the imported paychecks. About one payment in five brings a raise of
      // 150, and raises add up through the note: 3100, then 3250, then 3400. Notes hold strings,
      // hence the conversions.
      const amount = Number(life.notes.get('salary') ?? 3100) + (life.random.chance(0.2) ? 150 : 0);
      life.notes.set('salary', String(amount));
      const categoryId = await life.categoryId('paychecks');
      await pay(life, 'Harbor Payroll', amount, { accountId: account.id, categoryId, shouldUpdateBalance: true });
    },
    after: 'history is imported',
  },
  'a trip is tagged and paid from its goal': {
    after: 'a goal is set',
    // Tags an expense of this month and then asks for the goal to pay it. The log's length in the
    // tag's name keeps names apart as the log grows.
    async happen(life) {
      const entry = await findRecent(life, ({ type, cents }) => type === 'expense' && cents < 0);
      const goal = await life.home().scope.db.selectFrom('savingsGoal').select('id').executeTakeFirst();
      if (!entry) return false;
      const tag = await life.change('Common_CreateTransactionTag', {
        input: { name: `Trip ${life.log.length}`, color: '#0090ff' },
      });
      const tagIds = [(tag.tag as { id: string }).id];
      await life.change('Mobile_SetTransactionTags', { input: { transactionId: entry.id, tagIds } });
      // Which is refused while the goal has no money.
      await life.ask('Common_LinkTransactionToGoal', { input: { transactionId: entry.id, goalId: goal?.id } });
    },
  },
  'a new card comes': {
    isOnce: true,
    rewrites: OF_ACCOUNTS,
    // Relies on the form of the log's lines, which begin with a ten-character date and end with
    // the event's name. After a budget made on 2024-03-01, the card can't come during April 2024.
    // Without a budget there is nothing to wait for.
    async happen({ home, log, today }) {
      const made = log.find((line) => line.endsWith('a budget is made'))?.slice(0, 10);
      // The budget's first month still pays for what the card bought in it.
      if (made && addMonths(made, 1) === startOfMonth(today())) return false;
      return linkBank(home(), ['creditCard'], 'ospreyline');
    },
  },
  'the new card is given up': {
    isOnce: true,
    after: 'a new card comes',
    rewrites: OF_ACCOUNTS,
    // Finds the connection by the bank that 'a new card comes' has linked, so both must name the
    // same one. It throws if there is none.
    async happen(life) {
      const credentials = life.home().scope.db.selectFrom('credential').select('id');
      const { id: credentialId } = await credentials
        .where('institutionId', '=', 'ospreyline')
        .executeTakeFirstOrThrow();
      await life.change('Common_DeleteCredential', { input: { credentialId } });
    },
  },
  'investments come': {
    isOnce: true,
    rewrites: OF_ACCOUNTS,
    happen: ({ home }) => linkBank(home(), ['brokerage', 'retirement'], 'cairnpeak'),
  },
  'a car is bought': {
    isOnce: true,
    rewrites: ['balances'],
    async happen(life) {
      const car = { name: 'Our Car', type: 'vehicle', subtype: 'car', displayBalance: 9000 };
      life.notes.set('car', await addAccount(life, car));
    },
  },
  'the car is sold': {
    isOnce: true,
    after: 'a car is bought',
    // A sold car is deactivated as of today rather than deleted. It can't be sold while it is the
    // account that is cleared away.
    async happen(life) {
      if (life.notes.get('gone') === life.notes.get('car')) return false;
      const input = { id: life.notes.get('car'), deactivatedAt: life.today() };
      await life.change('Common_UpdateAccount', { input });
    },
  },
  'a bank breaks': {
    after: 'a bank is linked',
    // Marks the oldest connection straight in the database instead of sending an operation. The
    // note keeps its id until the repair, so no second bank breaks in the meantime.
    async happen({ home, notes }) {
      if (notes.has('broken')) return false;
      const { db } = home().scope;
      const { id } = await db.selectFrom('credential').select('id').orderBy('createdAt').executeTakeFirstOrThrow();
      await db.updateTable('credential').set({ updateRequired: true }).where('id', '=', id).execute();
      notes.set('broken', id);
    },
  },
  'the bank is repaired': {
    after: 'a bank breaks',
    rewrites: PARTS,
    // Opens the bank's page for the noted connection, goes through it, and then has the app sync.
    // The note is dropped last, and from then on a bank can break again.
    async happen({ home, notes, ask }) {
      const credentialId = notes.get('broken');
      if (!credentialId) return false;
      const { url } = await openPlaid(home(), { credentialId });
      await visitPage(home(), url, []);
      await ask('Common_SyncCredentialAfterReconnect', { input: { id: credentialId } });
      notes.delete('broken');
    },
  },
  'an account is cleared away': {
    after: 'a bank is linked',
    rewrites: OF_ACCOUNTS,
    // One account at most is away at a time, as 'gone' holds a single id. Other events compare
    // their own account with it before they use it. The wallet is spared because cash payments
    // take it for granted.
    async happen(life) {
      if (life.notes.has('gone')) return false;
      const { accounts } = await readBooks(life.home().scope);
      const { id } = life.random.pick(accounts.filter((account) => account.id !== life.notes.get('wallet')));
      await life.change('Common_DeleteAccount', { id });
      life.notes.set('gone', id);
    },
  },
  'the account is restored': {
    after: 'an account is cleared away',
    // What it had since then counts again, and so for what the months after it begin with.
    rewrites: PARTS,
    async happen(life) {
      const id = life.notes.get('gone');
      if (!id) return false;
      // Dropped before the look at the database. If it stayed for an account that can't come back,
      // no other account could be cleared away from then on.
      life.notes.delete('gone');
      // It may be gone for good, with its connection or the import that had made it.
      const { db } = life.home().scope;
      if (!(await db.selectFrom('account').select('id').where('id', '=', id).executeTakeFirst())) return false;
      await life.change('Common_UndeleteAccount', { input: { id } });
    },
  },
  'an account is cleared away by mistake': {
    after: 'a bank is linked',
    // Deletes and restores within one event, and declares no rewrites: the earlier months have to
    // come out as they were. The note 'gone' stays out of it, as the account is back by the end.
    async happen(life) {
      const { accounts } = await readBooks(life.home().scope);
      const { id } = life.random.pick(accounts);
      await life.change('Common_DeleteAccount', { id });
      await life.change('Common_UndeleteAccount', { input: { id } });
    },
  },
  'a category is renamed': {
    // Changes a label and no sums, so it declares no rewrites. The new name may move the category
    // to another place in the order that pickExpense draws from.
    async happen(life) {
      const { id } = await pickExpense(life);
      await life.change('Mobile_UpdateCategoryMutation', { input: { id, name: `Renamed ${life.log.length}` } });
    },
  },
  'a category gives way to another': {
    // A balance that the other doesn't roll over is planned for this month.
    rewrites: ['spending', 'bills', 'carried'],
    async happen(life) {
      const [from, to] = [await pickExpense(life), await pickExpense(life)];
      // Into the budget, or out of it, its purchases would change what was left of each month.
      if (from.id === to.id || from.excludeFromBudget !== to.excludeFromBudget) return false;
      // Which is refused for the few that the household can't do without.
      await life.ask('Mobile_DeleteCategoryMutation', { id: from.id, moveToCategoryId: to.id });
    },
  },
  'a merchant is renamed': {
    // Renames one merchant of the sorted list; the log's length again serves to make the name a
    // new one.
    async happen(life) {
      const merchants = await listMerchants(life);
      if (merchants.length === 0) return false;
      const input = { merchantId: life.random.pick(merchants).id, name: `Shop ${life.log.length}` };
      await life.change('Common_UpdateMerchant', { input });
    },
  },
  'a merchant gives way to another': {
    rewrites: ['bills'],
    async happen(life) {
      const merchants = await listMerchants(life);
      // A merge takes two different merchants. With fewer than two nothing is drawn, and when both
      // draws hit the same one the event passes.
      if (merchants.length < 2) return false;
      const [from, to] = [life.random.pick(merchants), life.random.pick(merchants)];
      if (from.id === to.id) return false;
      await life.ask('Common_DeleteMerchant', { merchantId: from.id, moveToId: to.id });
    },
  },
  'a purchase is split': {
    async happen(life) {
      const entry = await findRecent(
        life,
        ({ cents, type, pending }) => cents < -200 && type === 'expense' && !pending,
      );
      if (!entry) return false;
      // Only the first part is rounded and the second takes the rest, so the parts add up to the
      // whole. For -1000 cents, the first is -333 and the second -667, sent as -3.33 and -6.67.
      // The first part keeps the old category.
      const first = Math.round(entry.cents / 3);
      const parts = [first, entry.cents - first];
      const categories = [entry.categoryId, (await pickExpense(life)).id];
      const splitData = parts.map((cents, index) => ({ amount: cents / 100, categoryId: categories[index] }));
      await life.change('Common_SplitTransactionMutation', { input: { transactionId: entry.id, splitData } });
    },
  },
  'a purchase is hidden': {
    // Flips the flag of one entry of this month, so a hidden purchase can come back by the same
    // event.
    async happen(life) {
      const entry = await findRecent(life);
      if (!entry) return false;
      await edit(life, { id: entry.id, hideFromReports: !entry.hideFromReports });
    },
  },
  'a purchase gets another category': {
    async happen(life) {
      const entry = await findRecent(life);
      if (!entry) return false;
      await edit(life, { id: entry.id, category: (await pickExpense(life)).id });
    },
  },
  'a purchase is reviewed': {
    async happen(life) {
      const entry = await findRecent(life, ({ needsReview }) => needsReview);
      if (!entry) return false;
      await life.change('Common_MarkTransactionAsReviewed', { input: { id: entry.id, reviewed: true } });
    },
  },
  'a purchase of an earlier month is put right': {
    rewrites: PARTS,
    // What is changed depends on where the entry came from: one made by hand moves 1 to 20 days
    // back, any other gets a new category. A move can cross into an earlier month, as ten days
    // before 2024-03-05 is 2024-02-24.
    async happen(life) {
      const month = startOfMonth(life.today());
      const { listed } = await readBooks(life.home().scope);
      const earlier = listed.filter(({ date, parentId, pending }) => date < month && !parentId && !pending);
      if (earlier.length === 0) return false;
      const { id, date, isManual } = life.random.pick(earlier);
      const moved = { date: shiftDay(date, { days: -life.random.int(1, 20) }) };
      await edit(life, { id, ...(isManual ? moved : { category: (await pickExpense(life)).id }) });
    },
  },
  'many purchases are changed together': {
    rewrites: ['spending', 'budget', 'carried', 'bills'],
    async happen(life) {
      const { listed } = await readBooks(life.home().scope);
      // Each entry of any month has a chance of one in twenty, so 200 entries give about ten.
      const ids = listed.filter(() => life.random.chance(0.05)).map(({ id }) => id);
      if (ids.length === 0) return false;
      // All three changes are built before one is picked, so the draws inside them are used up
      // whichever is sent. Reordering them would change what a seed leads to.
      const updates = life.random.pick([
        { categoryId: (await pickExpense(life)).id },
        { hide: life.random.chance(0.5) },
        { merchantName: 'Corner Market' },
      ]);
      await life.change('Common_BulkUpdateTransactionsMutation', {
        selectedTransactionIds: ids,
        allSelected: false,
        expectedAffectedTransactionCount: ids.length,
        updates,
      });
    },
  },
  "an account's purchases are hidden, or shown again": {
    rewrites: ['spending', 'budget', 'carried', 'bills'],
    async happen(life) {
      const { accounts } = await readBooks(life.home().scope);
      if (accounts.length === 0) return false;
      const { id, hideTransactionsFromReports } = life.random.pick(accounts);
      const input = { id, hideTransactionsFromReports: !hideTransactionsFromReports };
      await life.change('Common_UpdateAccount', { input });
    },
  },
  'an account is left out of the net worth, or counted again': {
    rewrites: ['balances'],
    async happen(life) {
      const { accounts } = await readBooks(life.home().scope);
      if (accounts.length === 0) return false;
      const { id, includeInNetWorth } = life.random.pick(accounts);
      await life.change('Common_UpdateAccount', { input: { id, includeInNetWorth: !includeInNetWorth } });
    },
  },
  'a balance is typed': {
    // Sets the wallet to an amount up to 500.00, drawn in cents. Without a wallet there is nothing
    // to type.
    async happen(life) {
      const id = life.notes.get('wallet');
      if (!id || life.notes.get('gone') === id) return false;
      await life.change('Common_UpdateAccount', { input: { id, displayBalance: life.random.int(0, 50_000) / 100 } });
    },
  },
  'a category leaves the budget, or comes back': {
    after: 'a budget is made',
    rewrites: ['budget', 'carried'],
    async happen(life) {
      const { id } = await pickExpense(life);
      const { categories } = await readBooks(life.home().scope);
      const excludeFromBudget = !categories.find((category) => category.id === id)?.excludeFromBudget;
      await life.change('Mobile_UpdateCategoryMutation', { input: { id, excludeFromBudget } });
    },
  },
  'a group is budgeted as a whole, or no longer': {
    after: 'a budget is made',
    rewrites: ['carried'],
    // Reaches the group through one of its expense categories, so a group with many of them is
    // drawn more often. The flag is read first and then turned around.
    async happen(life) {
      const { groupId: id } = await pickExpense(life);
      const groups = life.home().scope.db.selectFrom('categoryGroup').select('groupLevelBudgetingEnabled');
      const { groupLevelBudgetingEnabled: isWhole } = await groups.where('id', '=', id).executeTakeFirstOrThrow();
      await life.change('Common_UpdateCategoryGroup', { input: { id, groupLevelBudgetingEnabled: !isWhole } });
    },
  },
  'a split is undone': {
    // Looks for the parts, which carry the id of the purchase they came from. Sending that id with
    // an empty list of parts undoes the split.
    async happen(life) {
      const { listed } = await readBooks(life.home().scope);
      const parts = listed.filter(({ parentId, date }) => parentId && date >= startOfMonth(life.today()));
      if (parts.length === 0) return false;
      const { parentId: transactionId } = life.random.pick(parts);
      await life.change('Common_SplitTransactionMutation', { input: { transactionId, splitData: [] } });
    },
  },
  'the imported history is taken back': {
    isOnce: true,
    after: 'history is imported',
    rewrites: PARTS,
    // Uses the session key that the import noted, and runs the jobs before the event ends.
    async happen(life) {
      await life.change('Web_UndoStatementImport', { id: life.notes.get('import') });
      await life.server.runJobs();
    },
  },
  'an entry is deleted': {
    // Takes only entries of this month that were made by hand, such as cash payments.
    async happen(life) {
      const entry = await findRecent(life, ({ isManual }) => isManual);
      if (!entry) return false;
      await life.change('Common_DeleteTransactionMutation', { input: { id: entry.id } });
    },
    rewrites: ['balances'],
  },
  'the news are read': {
    async happen({ ask }) {
      await ask('Common_CheckActivityMutation');
      await ask('Common_MarkAllActivityAsRead', { first: 20 });
    },
  },
  'the server is updated': { happen: ({ restart }) => restart() },
};
