import { recognize } from '../../common/rules/statements/reading.ts';
import { setUpWatchedServer } from '../testing/watchedServer.ts';

/** Of the server's own processor time. */
const MAX_WAIT_MS = 300;
const ROWS = 10_000;
/** A busy machine draws out a plain answer's way through the server, and more of this is done meanwhile. */
const ATTEMPTS = 3;

const server = setUpWatchedServer();
let member: Awaited<ReturnType<typeof server.createMember>>;

beforeAll(async () => {
  member = await server.createMember({ sample: true, transactions: 5000 });
  const bystander = await server.createMember({ sample: true, transactions: 300 });
  server.watchWith(bystander.token);
  await member.graphql('{ me { id } }');
});

let lastKey = '';

async function upload(text: string) {
  const form = new FormData();
  form.append('earlier', lastKey);
  form.append('reading', JSON.stringify(recognize(text, 2026).reading));
  form.append('file', new File([text], 'history.csv'));
  const answer = await member.rest<{ session_key?: string }>('POST', '/statements', form);
  lastKey = answer.body.session_key ?? '';
  return answer;
}

/** How long somebody of another household had to wait for something plain, while this was under way. */
async function measureWait(work: () => Promise<unknown>) {
  await server.watch();
  await work();
  const { waitedMs, stretchMs } = await server.watch();
  return Math.max(waitedMs, stretchMs);
}

async function expectNoWait(work: () => Promise<unknown>) {
  let waitMs = Infinity;
  for (let attempt = 0; attempt < ATTEMPTS && waitMs >= MAX_WAIT_MS; attempt++) waitMs = await measureWait(work);
  expect(waitMs).toBeLessThan(MAX_WAIT_MS);
}

/** Sends the choices for a file, and waits until it has come so far or is gone. */
async function parse(sessionKey: string | undefined, choices: object, status: string) {
  await member.graphql(
    'mutation ($input: ParseStatementInput!) { parseStatement(input: $input) { uploadStatementSession { status } } }',
    { input: { sessionKey, ...choices } },
  );
  await reach(sessionKey, status);
}

async function reach(id: string | undefined, status: string) {
  for (;;) {
    const { data } = await member.send<{ statementImport: { status: string } }>(
      'query ($id: ID!) { statementImport(id: $id) { status } }',
      { id },
    );
    if (data?.statementImport?.status === status || !data?.statementImport) return;
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
}

async function findAccountId() {
  const { accounts } = await member.graphql<{ accounts: { id: string }[] }>('{ accounts { id } }');
  return accounts[0]?.id;
}

const HEAD = 'Date,Description,Amount\n2026-03-13,Shop,-1.00\n';

test.each([
  ['one endless cell', `${HEAD}2026-03-14,"${'x'.repeat(20_000_000)}`],
  ['quotes in quotes', `${HEAD}2026-03-14,"${'a"b'.repeat(6_000_000)}`],
  ['the same row again and again', HEAD + '2026-03-13,Shop,-1.00\n'.repeat(50_000)],
])('nobody waits for a file of %s', async (_, text) => {
  await expectNoWait(() => upload(text));
});

const histories: Record<string, (file: string) => string[]> = {
  'a long history': () =>
    Array.from(
      { length: ROWS },
      (_, index) => `20${10 + (index % 16)}-0${1 + (index % 9)}-11,SHOP ${index % 300} #${index},-${index % 99}.25`,
    ),
  'a history of one amount, whose words begin alike': (file) =>
    Array.from({ length: 500 }, (_, index) => {
      const words = Array.from({ length: 20 }, (__, word) => `q${'aeiou'[(index + word) % 5]}xyxyxy${file}${file}`);
      return `2026-03-${10 + (index % 7)},${words.join(' ')},-2.90`;
    }),
};

test.each(Object.entries(histories))(
  'nobody waits for %s that is imported, checked and taken back',
  async (_, write) => {
    const accountId = await findAccountId();
    await expectNoWait(async () => {
      const bring = async (allowWarnings: boolean) => {
        const { body } = await upload(HEAD + write(allowWarnings ? 'a' : 'b').join('\n'));
        await parse(body.session_key, { accountId, allowWarnings }, allowWarnings ? 'imported' : 'checked');
        return body.session_key;
      };
      const id = await bring(true);
      await bring(false);
      await member.graphql('mutation ($id: ID!) { undoStatementImport(id: $id) { errors { message } } }', { id });
      await reach(id, '');
    });
  },
);

test('nobody waits for a long list of cash that is compared with the accounts', async () => {
  const write = (count: number, row: string) =>
    Array.from({ length: count }, (_, index) => `20${10 + (index % 16)}-0${1 + (index % 9)}-1${index % 7},${row},-20`);
  const machines = await upload(HEAD + write(500, 'ATM WITHDRAWAL').join('\n'));
  await parse(machines.body.session_key, { accountId: await findAccountId(), allowWarnings: true }, 'imported');
  const list = `Date,What,Category,Amount\n${'2001-03-04,Sitter,Child Care,-20\n'.repeat(ROWS)}`;
  await expectNoWait(async () => {
    const { body } = await upload(list + write(100, 'Sitter,Child Care').join('\n'));
    const account = { name: 'Cash', type: 'depository', subtype: 'checking' };
    await parse(body.session_key, { accountNameMapping: JSON.stringify({ '': account }) }, 'checked');
  });
});
