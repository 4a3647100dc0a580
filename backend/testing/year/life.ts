import { print, type DocumentNode } from 'graphql';
import { readSystemCategoryIds } from '../../categories/categories.ts';
import type { SystemCategory } from '../../categories/defaults.ts';
import { createRandom } from '../../frame/random.ts';
import { keepUpToDate } from '../../refresh/updates.ts';
import { openChat } from '../assistant.ts';
import type { Payload } from '../ledger.ts';
import { SHOPPING } from '../receiptHome.ts';
import type { setUpTestServer, TestHousehold } from '../testServer.ts';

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
      const [payload] = Object.values(await ask<Record<string, Payload>>(operation, variables));
      if (payload?.errors) throw new Error(`${operation}: ${JSON.stringify(payload.errors)}`);
      return payload ?? { errors: null };
    },

    async categoryId(category: SystemCategory) {
      return (await readSystemCategoryIds(home.scope))(category);
    },

    /** Lets a day begin: the banks tell their news, and all that has come due is done. */
    async wakeUp(day: string) {
      home.setClock(noon(day));
      await server.runJobs();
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
