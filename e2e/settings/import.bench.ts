/*
 * Measures how long the server and the import screen take with one made-up bank file, built once
 * when the module loads. The import goes through the whole server path: upload, parse mutation,
 * polling of the status, then an undo that is waited for as well. That last wait lets runs follow
 * one another in the same household, and lets one benchmark import once to warm up and again while
 * it times small writes. The preview is timed in the browser page instead, and the download by
 * following its cursor to the end.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import { recognize } from '../../common/rules/statements/reading.ts';
import { benchmark } from '../testing/benchmark.ts';
import type { App, Household } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import type { Server } from '../testing/server.ts';

const ROWS = 10_000;
const LETTERS = [...'abcdefghijklmnopqrstuvwxyz'];

/** Ten years of purchases at some hundred shops, in order as banks write them. */
const FILE = [
  'Date,Description,Amount',
  ...Array.from({ length: ROWS }, (_, index) => {
    // Three rows share a day, and Date.UTC carries extra days into later months: index 93 asks for
    // January 32 and gives 2016-02-01.
    const day = new Date(Date.UTC(2016, 0, 1 + Math.floor(index / 3))).toISOString().slice(0, 10);
    // The number after # keeps descriptions unique. Index 100 gives "2016-02-03,SHOP wi
    // #100,-1.25".
    return `${day},SHOP ${LETTERS[index % 26]}${LETTERS[index % 23]} #${index},-${index % 99}.25`;
  }),
].join('\n');

interface Scene {
  app: App;
  household: Household;
  server: Server;
}

const STATUS = 'query ($id: ID!) { statementImport(id: $id) { status } }';
const PARSE = `mutation ($input: ParseStatementInput!) {
  parseStatement(input: $input) { uploadStatementSession { status } }
}`;
const UNDO = 'mutation ($id: ID!) { undoStatementImport(id: $id) { statementImport { id } errors { message } } }';

/**
 * Polls every 50 ms and sets no limit of its own. Passing undefined as `wanted` waits until the
 * server no longer knows the import, which is how an undo is seen to be over.
 */
async function reach(app: App, id: string, wanted: string | undefined) {
  for (;;) {
    const { statementImport } = await app.graphql<{ statementImport?: { status: string } }>(STATUS, { id });
    if (statementImport?.status === wanted) return;
    if (statementImport?.status === 'failed') throw new Error('The import failed.');
    await sleep(50);
  }
}

/** Has the file imported, and gives the time from its upload until it is in sight. Leaves the household as it was. */
async function importFile({ app, household, server }: Scene) {
  const { accounts } = await app.graphql<{ accounts: { id: string }[] }>('{ accounts { id } }');
  const form = new FormData();
  // Done before the clock starts, so recognizing the columns is not part of the measured time.
  form.append('reading', JSON.stringify(recognize(FILE, new Date().getFullYear()).reading));
  form.append('file', new File([FILE], 'history.csv', { type: 'text/csv' }));
  const start = performance.now();
  // Only the token is set here: fetch adds the multipart content type itself, with the boundary
  // the server needs to split the form.
  const headers = { authorization: `Token ${household.user.token}` };
  const answer = await fetch(`${server.url}/statements`, { method: 'POST', body: form, headers });
  const { session_key: id } = (await answer.json()) as { session_key: string };
  await app.graphql(PARSE, { input: { sessionKey: id, accountId: accounts[0]?.id, allowWarnings: true } });
  await reach(app, id, 'imported');
  // Taken before the undo, so the cleanup does not count.
  const duration = performance.now() - start;
  await app.graphql(UNDO, { id });
  await reach(app, id, undefined);
  return duration;
}

benchmark({ name: 'Import: a preview of 10,000 rows', unit: 'ms', goal: 1000 }, async ({ page, app }) => {
  await app.open('/settings/data/import');
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose a file').click();
  const chosen = await chooser;
  const start = performance.now();
  await chosen.setFiles({ name: 'history.csv', mimeType: 'text/csv', buffer: Buffer.from(FILE) });
  await page.getByText('Columns', { exact: true }).waitFor();
  return performance.now() - start;
});

benchmark({ name: 'Server: 10,000 rows imported, with rules', unit: 'ms', goal: 10_000, runs: 3 }, importFile);

benchmark({ name: 'Server: longest wait while rows are imported', unit: 'ms', goal: 100, runs: 3 }, async (scene) => {
  const { app } = scene;
  const { allTransactions } = await app.graphql<{ allTransactions: { results: { id: string }[] } }>(
    '{ allTransactions { results(limit: 1) { id } } }',
  );
  const id = allTransactions.results[0]?.id;
  const write = (notes: string) =>
    app.graphql(
      `mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { errors { message } } }`,
      { input: { id, notes } },
    );
  // The first of a process also compiles the code that does it.
  await importFile(scene);
  let isDone = false;
  let longest = 0;
  // `finally` ends the loop below after a failure too, and awaiting `importing` afterwards brings
  // the error out.
  const importing = importFile(scene).finally(() => (isDone = true));
  while (!isDone) {
    const start = performance.now();
    // The start time serves as the note, so successive writes carry different text.
    await write(String(start));
    longest = Math.max(longest, performance.now() - start);
    await sleep(10);
  }
  await importing;
  return longest;
});

benchmark({ name: 'Server: download of all transactions', unit: 'ms', goal: 5000, runs: 3 }, async ({ app }) => {
  type Answer = { downloadTransactions: { next: string | null } };
  const start = performance.now();
  let after: string | null = null;
  do {
    // The written-out type breaks a circle: `after` comes from `answer`, whose call takes `after`.
    const answer: Answer = await app.graphql<Answer>(
      'query ($after: String) { downloadTransactions(after: $after) { text next } }',
      { after },
    );
    after = answer.downloadTransactions.next;
  } while (after);
  return performance.now() - start;
});
