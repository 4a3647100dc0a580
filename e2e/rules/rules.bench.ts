/*
 * Measures the rule preview, a merchant's chart, and the server's work with rules and merchants on
 * large amounts of data. Browser benchmarks prepare the screen and then time one key or click;
 * server benchmarks prepare their data through GraphQL and time only the last step. The two
 * largest ones first move a merchant's transactions to a temporary merchant, and their timed step
 * moves them back to where they came from.
 */
import type { Locator } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';

const RULES = 200;

interface Named {
  id: string;
  name: string;
}

const CREATE = `mutation ($input: CreateTransactionRuleInput!) {
  createTransactionRuleV2(input: $input) { transactionRule { id } errors { message } }
}`;
const PREVIEW = `query ($input: TransactionRulePreviewInput!) {
  transactionRulePreview(input: $input) { totalCount results(limit: 30) { newName transaction { id date amount } } }
}`;
const BULK_RENAME = `mutation ($ids: [ID!]!, $count: Int!, $merchantName: String) {
  bulkUpdateTransactions(
    allSelected: false, selectedTransactionIds: $ids, expectedAffectedTransactionCount: $count
    updates: { merchantName: $merchantName }
  ) { success errors { message } }
}`;

/**
 * The criteria shared by previews and saved rules. 'contains' matches a part of the name, so
 * 'market' also finds names that go on after it.
 */
const named = (value: string) => ({ merchantNameCriteria: [{ operator: 'contains', value }] });

/** Fills a household's rules up to two hundred. The new ones match nothing. */
async function addManyRules(app: App) {
  const { transactionRules } = await app.graphql<{ transactionRules: unknown[] }>('{ transactionRules { id } }');
  // Counting starts after the rules already there. With 12 of them it creates "Nowhere 13" to
  // "Nowhere 200", 188 in all, and a later run on the same household adds none.
  for (let number = transactionRules.length + 1; number <= RULES; number++) {
    await app.graphql(CREATE, { input: { ...named(`Nowhere ${number}`), setHideFromReportsAction: true } });
  }
}

/**
 * Runs on the test's side, so a request's way there and back is part of the time. If the work
 * fails, the error passes through and no time is given.
 */
async function time(work: () => Promise<unknown>) {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** The time from a click until the text shows. */
const clickUntilShown = (target: Locator, pattern: string) =>
  target.evaluate(async (element: HTMLElement, wanted) => {
    const start = performance.now();
    element.click();
    // The pattern arrives as text and is tested once per frame. It must not match anything on the
    // page before the click, or the loop would end at once with a time near zero.
    while (!new RegExp(wanted).test(document.body.innerText)) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, pattern);

benchmark({ name: 'Rules: the preview, from the last key', unit: 'ms', goal: 800 }, async ({ page, app }) => {
  await app.open('/settings/rules');
  await page.getByRole('button', { name: 'Create a new rule' }).first().click();
  await page.getByRole('switch', { name: 'Hide transaction' }).click();
  await page.getByRole('button', { name: /^Matches merchant name/ }).click();
  await page.getByRole('switch').first().click();
  await page.getByRole('textbox', { name: 'Name' }).fill('marke');
  // The preview for "marke" has to be answered first. Its response would otherwise be taken for
  // the one that the last key brings.
  await page.waitForLoadState('networkidle');
  // The wait is set up before the key is pressed, since a quick response could otherwise arrive
  // with nobody listening. Requests without a body count as no match.
  const answered = page.waitForResponse((response) => response.request().postData()?.includes('RulePreview') ?? false);
  return time(async () => {
    await page.keyboard.press('t');
    await answered;
  });
});

benchmark({ name: 'Merchants: the detail with its chart', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  const { merchants } = await app.graphql<{ merchants: Named[] }>('{ merchants(limit: 1) { id name } }');
  // The merchant's detail is reached through one of its transactions, so a single id is enough
  // here.
  const { allTransactions } = await app.graphql<{ allTransactions: { results: { id: string }[] } }>(
    `{ allTransactions(filters: { merchants: ["${merchants[0]?.id}"] }) { results(limit: 1) { id } } }`,
  );
  await app.open(`/transactions/${allTransactions.results[0]?.id}`);
  await page.getByRole('button', { name: /^View [\d,]+ transactions$/ }).click();
  const link = page.getByRole('button', { name: 'See by month' });
  await link.waitFor();
  await page.waitForLoadState('networkidle');
  return clickUntilShown(link, '(Spent|Received) in');
});

benchmark({ name: 'Server: the preview of a rule', unit: 'ms', goal: 150 }, async ({ app }) => {
  const input = { ...named('market'), setMerchantAction: 'Market' };
  // A first preview is sent untimed, so that what the server does only once isn't measured. The
  // second, with the same input, is the one that counts.
  await app.graphql(PREVIEW, { input });
  return time(() => app.graphql(PREVIEW, { input }));
});

benchmark({ name: 'Server: a new transaction among 200 rules', unit: 'ms', goal: 200 }, async ({ app }) => {
  await addManyRules(app);
  const { accounts } = await app.graphql<{ accounts: Named[] }>('{ accounts { id name: displayName } }');
  const input = { accountId: accounts[0]?.id, merchantName: 'Somewhere', amount: -1 };
  const ADD =
    'mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }';
  // The untimed first request really creates a transaction, as does the timed one, so each run
  // leaves two more behind.
  await app.graphql(ADD, { input });
  return time(() => app.graphql(ADD, { input }));
});

/**
 * Five pages in one query, from offset 0 to 4000, cover positions 0 to 4999. Each needs an alias
 * such as `from1000`, because GraphQL doesn't allow one field twice with different arguments under
 * the same name.
 */
const PAGES = [0, 1000, 2000, 3000, 4000].map(
  (offset) => `from${offset}: results(limit: 1000, offset: ${offset}) { id }`,
);

/** Gives the most used merchant's transactions, up to 5,000, to a merchant of their own. */
async function moveTransactionsTo(app: App, merchantName: string) {
  const { merchants } = await app.graphql<{ merchants: Named[] }>('{ merchants(limit: 1) { id name } }');
  const merchant = merchants[0]!;
  const { allTransactions } = await app.graphql<{ allTransactions: Record<string, { id: string }[]> }>(
    `{ allTransactions(filters: { merchants: ["${merchant.id}"] }) { ${PAGES.join(' ')} } }`,
  );
  // Joins the pages in order. A merchant with 2,300 transactions gives 1,000, 1,000, 300 and two
  // empty pages, hence 2,300 ids.
  const ids = Object.values(allTransactions).flatMap((page) => page.map(({ id }) => id));
  await app.graphql(BULK_RENAME, { ids, count: ids.length, merchantName });
  // Returns the id and name of the merchant that gave its transactions away, not of the new one,
  // because the callers need them to move everything back.
  return { ...merchant, count: ids.length };
}

benchmark({ name: 'Server: a saved rule applied to 5,000', unit: 'ms', goal: 2000 }, async ({ app }) => {
  const { name, count } = await moveTransactionsTo(app, 'For a rule');
  // The rule finds the temporary name and sets the former one, so applying it undoes the move that
  // prepared it.
  const input = {
    ...named('For a rule'),
    setMerchantAction: name,
    reviewStatusAction: 'needs_review',
    applyToExistingTransactions: true,
  };
  const countChanged = async () => {
    const { transactionRules } = await app.graphql<{ transactionRules: { recentApplicationCount: number }[] }>(
      '{ transactionRules { recentApplicationCount } }',
    );
    // Reads the last rule in the list, taken to be the one just created. Before there is any rule,
    // the count is zero.
    return transactionRules.at(-1)?.recentApplicationCount ?? 0;
  };
  return time(async () => {
    await app.graphql(CREATE, { input });
    // The answer to the mutation doesn't end the measurement; the rule's own count does. It is
    // asked for again 20 ms after each answer, so the time can exceed the real end by about that
    // pause and one request.
    while ((await countChanged()) < count) await new Promise((resolve) => setTimeout(resolve, 20));
  });
});

benchmark({ name: 'Server: a merchant’s transactions handed on', unit: 'ms', goal: 1000 }, async ({ app }) => {
  const { id } = await moveTransactionsTo(app, 'For now');
  // The renaming gave no id for the temporary merchant, so it is looked up by name, before the
  // timing starts. Deleting it then hands its transactions back to the first merchant.
  const { merchants } = await app.graphql<{ merchants: Named[] }>('{ merchants(search: "For now") { id name } }');
  return time(() =>
    app.graphql(
      `mutation { deleteMerchant(id: "${merchants[0]?.id}", moveRelationsToMerchantId: "${id}") { success } }`,
    ),
  );
});
