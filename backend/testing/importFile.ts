import { recognize, type Reading } from '../../common/rules/statements/reading.ts';
import type { setUpTestServer, TestHousehold } from './testServer.ts';

const PARSE = `mutation ($input: ParseStatementInput!) {
  parseStatement(input: $input) { uploadStatementSession { status } }
}`;
const READ = `query ($id: ID!) {
  statementImport(id: $id) {
    status errorMessage newCount importedCount knownCount unreadableCount
    knownRows { line transaction { merchant { name } } } unreadableRows { line problem }
  }
}`;
const UNDO = 'mutation ($id: ID!) { undoStatementImport(id: $id) { errors { message } } }';

type Server = Pick<ReturnType<typeof setUpTestServer>, 'runJobs'>;

/** Uploads a file as the import's screen does, and gives the key by which it goes on. */
export async function uploadHistory(home: TestHousehold, text: string, changes: Partial<Reading> = {}) {
  const form = new FormData();
  const { reading } = recognize(text, 2026);
  form.append('reading', JSON.stringify({ ...reading, ...changes }));
  form.append('file', new File([text], 'history.csv', { type: 'text/csv' }));
  const { body } = await home.rest<{ session_key: string; detail?: string }>('POST', '/statements', form);
  if (!body.session_key) throw new Error(body.detail);
  return body.session_key;
}

/** Sends the choices for a file, without waiting for what comes of them. */
export const parseHistory = (home: TestHousehold, sessionKey: string, input: object = {}) =>
  home.graphql(PARSE, { input: { sessionKey, ...input } });

export const readImport = async (home: TestHousehold, id: string) =>
  (await home.graphql<{ statementImport: object | null }>(READ, { id })).statementImport;

/** Brings in what is new in a file. */
export async function importHistory(server: Server, home: TestHousehold, text: string, input: object = {}) {
  const id = await uploadHistory(home, text);
  await parseHistory(home, id, { allowWarnings: true, ...input });
  await server.runJobs();
  return { id, ...(await readImport(home, id)) };
}

export async function undoImport(server: Server, home: TestHousehold, id: string) {
  await home.graphql(UNDO, { id });
  await server.runJobs();
}

async function readParts(read: (after: string | null) => Promise<{ text: string; next: string | null }>) {
  let [text, after]: [string, string | null] = ['', null];
  do {
    const part = await read(after);
    text += part.text;
    after = part.next;
  } while (after);
  return text;
}

type Part = { text: string; next: string | null };

export const downloadBalances = (home: TestHousehold) =>
  readParts(async (after) => {
    const query = 'query ($after: String) { part: downloadBalances(after: $after) { text next } }';
    return (await home.graphql<{ part: Part }>(query, { after })).part;
  });

export const downloadTransactions = (home: TestHousehold, filters?: object) =>
  readParts(async (after) => {
    const query = `query ($filters: TransactionFilterInput, $after: String) {
      part: downloadTransactions(filters: $filters, after: $after) { text next }
    }`;
    return (await home.graphql<{ part: Part }>(query, { filters, after })).part;
  });
