/*
 * Opens the weekly recap from the dashboard and brings in card files that give it something to
 * tell. openRecap stores the consent, loads the dashboard and presses the card. bringCardFile goes
 * the whole way of an import: upload, parse, then wait until the server reports it as imported, so
 * callers can rely on the purchases being there.
 */
import type { Page } from '@playwright/test';
import { recognize } from '../../common/rules/statements/reading.ts';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, type App, type Household } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

export const recapCard = (page: Page) => button(page, 'Your Weekly Recap');

/** The first words of the overview. */
export const overview = (page: Page) =>
  heading(page, /^(You (kept|spent) \$[\d,.]+ |You came out even |Last week was )/);

const CONSENT = 'mutation { updateUserProfile(input: { aiAssistantOptedIn: true }) { userProfile { id } } }';

export async function pressRecapCard(page: Page) {
  // The recap card is among the lower cards, which have to be loaded before it can be pressed.
  await loadLowerCards(page);
  await recapCard(page).click();
}

/** Opens the recap as a member who has agreed to it before. */
export async function openRecap(page: Page, app: App) {
  // The consent is stored before the app opens; otherwise the card would lead to the question and
  // not to the recap.
  await app.graphql(CONSENT);
  await app.open('/');
  await pressRecapCard(page);
}

const DAY_MS = 24 * 3_600_000;
const PARSE = `mutation ($input: ParseStatementInput!) {
  parseStatement(input: $input) { uploadStatementSession { status } }
}`;

/** Brings a file of a card, with a purchase every other day from so many days ago until so many days ago. */
export async function bringCardFile(page: Page, app: App, household: Household, [from, until]: [number, number]) {
  const name = 'Blue Card';
  const rows = [];
  // Counts down in twos with both ends included: [100, 24] gives 39 rows, and [22, 0] carries on
  // with 12 more without repeating a day.
  for (let daysAgo = from; daysAgo >= until; daysAgo -= 2)
    rows.push(`${new Date(Date.now() - daysAgo * DAY_MS).toISOString().slice(0, 10)},CORNER MARKET,-20.50`);
  const text = ['Date,Description,Amount', ...rows].join('\n');
  // The server gets the file together with how to read it, which is worked out here with the app's
  // own rules for statements.
  const answer = await page.request.post('/statements', {
    headers: { authorization: `Token ${household.user.token}` },
    multipart: {
      reading: JSON.stringify(recognize(text, new Date().getFullYear()).reading),
      file: { name: 'card.csv', mimeType: 'text/csv', buffer: Buffer.from(text) },
    },
  });
  const { session_key: sessionKey } = (await answer.json()) as { session_key: string };
  const { accounts } = await app.graphql<{ accounts: { id: string; displayName: string }[] }>(
    '{ accounts { id displayName } }',
  );
  // A second file finds the account that the first one made and adds to it. Without this, a new
  // account would be asked for each time.
  const accountId = accounts.find(({ displayName }) => displayName === name)?.id;
  const made = { '': { name, type: 'credit', subtype: 'credit_card' } };
  await app.graphql(PARSE, {
    input: {
      sessionKey,
      allowWarnings: true,
      ...(accountId ? { accountId } : { accountNameMapping: JSON.stringify(made) }),
    },
  });
  // The answer to the parse request does not mean that the import is finished, so the status is
  // asked until it says so.
  await expect
    .poll(async () => {
      const query = 'query ($id: ID!) { statementImport(id: $id) { status } }';
      return (await app.graphql<{ statementImport: { status: string } }>(query, { id: sessionKey })).statementImport
        .status;
    })
    .toBe('imported');
}
