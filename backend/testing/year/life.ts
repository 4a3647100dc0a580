import { sumBy } from 'es-toolkit';
import { print, type DocumentNode } from 'graphql';
import { readSystemCategoryIds } from '../../categories/categories.ts';
import type { SystemCategory } from '../../categories/defaults.ts';
import { createRandom } from '../../frame/random.ts';
import { keepUpToDate } from '../../refresh/updates.ts';
import { openChat } from '../assistant.ts';
import type { Client } from '../client.ts';
import { joinHousehold } from '../joinHousehold.ts';
import type { Payload } from '../ledger.ts';
import { SHOPPING } from '../receiptHome.ts';
import type { setUpTestServer, TestHousehold } from '../testServer.ts';
import { toCents } from './books.ts';

type Server = ReturnType<typeof setUpTestServer>;

const documents = jest.requireActual<Record<string, DocumentNode>>('../../../common/generated/graphql.ts');
const texts = new Map<string, string>();

function textOf(operation: string) {
  const document = documents[`${operation}Document`];
  if (!document) throw new Error(`The app sends no operation named ${operation}`);
  const text = texts.get(operation) ?? print(document);
  texts.set(operation, text);
  return text;
}

const GLIMPSE = `query ($today: Date!) {
  accounts { displayBalance isAsset includeBalanceInNetWorth transactionsCount }
  all: aggregates(filters: { transactionVisibility: all_transactions }) { summary { count } }
  netWorth: aggregateSnapshots(filters: { startDate: $today }) { balance }
}`;

interface Glimpse {
  accounts: {
    displayBalance: number;
    isAsset: boolean;
    includeBalanceInNetWorth: boolean;
    transactionsCount: number;
  }[];
  all: { summary: { count: number } }[];
  netWorth: { balance: number }[];
}

const noon = (day: string) => `${day}T12:00:00Z`;

/** A new household on its first day, and what happens to it from then on. */
export async function beginLife(server: Server, seed: string, firstDay: string) {
  const home = await server.createHousehold({ now: noon(firstDay) });
  await home.rest('PATCH', '/users/me/', { timezone: 'UTC' });
  return goOn(server, home, seed);
}

/** What happens to a household from now on. */
export async function goOn(server: Server, household: TestHousehold, seed: string) {
  let home = household;
  const chat = await openChat(server, home);

  /** Sends what the app sends, by its name. */
  const ask = <Data>(operation: string, variables?: Record<string, unknown>) =>
    home.graphql<Data>(textOf(operation), variables);

  /** Has the banks speak by themselves, as they do outside tests. */
  const listen = () =>
    server
      .services()
      .controls.intercept({ householdId: home.householdId }, { name: keepUpToDate.name, times: Infinity });
  listen();

  let partner: Pick<Client, 'graphql'> | undefined;
  /** Has the partner read on another device while something happens: each answer agrees with itself. */
  async function readAlong() {
    if (!partner) return;
    const { accounts, all, netWorth } = await partner.graphql<Glimpse>(GLIMPSE, { today: home.scope.today() });
    const counted = accounts.filter(({ includeBalanceInNetWorth }) => includeBalanceInNetWorth);
    expect({ count: all[0]?.summary.count ?? 0, worth: toCents(netWorth.at(-1)?.balance) }).toEqual({
      count: sumBy(accounts, ({ transactionsCount }) => transactionsCount),
      worth: sumBy(counted, ({ isAsset, displayBalance }) => (isAsset ? 1 : -1) * toCents(displayBalance)),
    });
  }

  return {
    server,
    random: createRandom(seed),
    /** For what looks on, so that it changes nothing of what happens. */
    glance: createRandom(seed),
    chat,
    ask,
    /** What has happened, a line for each. */
    log: [] as string[],
    /** What events remember for later ones. */
    notes: new Map<string, string>(),
    /** What the next receipt says. */
    receipt: SHOPPING,
    home: () => home,
    today: () => home.scope.today(),

    /** Sends a mutation of the app. Gives its one payload, and fails when it was refused. */
    async change(operation: string, variables: Record<string, unknown>) {
      const [answer] = await Promise.all([ask<Record<string, Payload>>(operation, variables), readAlong()]);
      const [payload] = Object.values(answer);
      if (payload?.errors) throw new Error(`${operation}: ${JSON.stringify(payload.errors)}`);
      return payload ?? { errors: null };
    },

    async categoryId(category: SystemCategory) {
      return (await readSystemCategoryIds(home.scope))(category);
    },

    /** Lets a day begin: the banks tell their news, and all that has come due is done. */
    async wakeUp(day: string) {
      home.setClock(noon(day));
      await Promise.all([server.runJobs(), readAlong()]);
    },

    async invite() {
      partner = await joinHousehold(server, home, `robin.${home.householdId}@example.com`);
    },

    async restart() {
      const today = home.scope.today();
      await server.restart({ port: Number(new URL(server.url()).port) });
      home = server.reopen(home, noon(today));
      listen();
    },
  };
}

export type Life = Awaited<ReturnType<typeof beginLife>>;
