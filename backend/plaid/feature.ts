import type { Context, Scope } from '../frame/context.ts';
import { DAY_MS, HOUR_MS, stampAfter } from '../frame/dates.ts';
import type { Feature } from '../frame/feature.ts';
import { defineJob } from '../frame/jobs.ts';
import { defineLoader } from '../frame/loaders.ts';
import { loadAccount } from '../accounts/accounts.ts';
import type { Outset } from '../frame/slowFields.ts';
import type { Row } from '../frame/tables.ts';
import type { QueryPlaidHostedLinkArgs } from '../generated/resolvers.ts';
import { loadClient } from './client.ts';
import { endAccess, endAccessByJob, endAccessOnceGone, keepEnding } from './endings.ts';
import { expectAgain } from './linkedAccounts.ts';
import { finishLeftLink, followLink } from './links.ts';
import { realPlaid } from './realPlaid.ts';
import { noteTrouble } from './standing.ts';
import { readAnew, syncConnection, wantNews } from './sync.ts';
import { migrations } from './tables.ts';
import { listTold } from './transactions.ts';

const UPDATE_EVERY_MS = 8 * HOUR_MS;

/** Forgets pages that nobody can use any more, and access to what was never added. */
async function tidyUp({ db, now }: Scope) {
  const createdBefore = stampAfter(now(), -DAY_MS);
  await db.deleteFrom('plaidLink').where('createdAt', '<', createdBefore).execute();
  await db.deleteFrom('plaidItem').where('credentialId', 'is', null).where('createdAt', '<', createdBefore).execute();
}

const keepUpToDate = defineJob({
  name: 'plaid.keepUpToDate',
  everyMs: UPDATE_EVERY_MS,
  startsWithServer: true,
  async run({ transact }) {
    const services = await transact(async (scope) => {
      const items = await scope.db
        .selectFrom('plaidItem')
        .select((eb) => eb.ref('credentialId').$notNull().as('id'))
        .where('credentialId', 'is not', null)
        .execute();
      if (!scope.services.settings.plaid) {
        for (const { id } of items) await noteTrouble(scope, id, { all: 'NO_KEYS' });
        return undefined;
      }
      await tidyUp(scope);
      for (const { id } of items) await wantNews(scope, id);
      return scope.services;
    });
    if (services) await endAccess(services);
  },
});

/** Whether all has come that there was at the institution, by connection. */
const loadHasHistory = defineLoader(async ({ db }, credentialIds) => {
  const items = await db.selectFrom('plaidItem').selectAll().where('credentialId', 'in', credentialIds).execute();
  return new Map(items.map(({ credentialId, hasHistory }) => [credentialId ?? '', hasHistory]));
});

async function startAfresh(scope: Scope, accountId: string) {
  const credentialId = (await loadAccount(scope, accountId))?.credentialId;
  if (credentialId) await readAnew(scope, credentialId);
}

/** Links real institutions with the keys that the household has at Plaid. */
export const plaid: Feature = {
  name: 'plaid',
  migrations,
  sharedTables: ['plaidEnding'],
  realPlaid,
  resolvers: {
    Credential: {
      isHistoricalUpdateCompleted: ({ id }: Row<'credential'>, _: unknown, context: Context) =>
        loadHasHistory(context, id),
    },
  },
  slowFields: {
    Query: {
      async plaidHostedLink(outset: Outset, { linkToken }: QueryPlaidHostedLinkArgs) {
        const progress = await followLink(outset, linkToken);
        return () => progress;
      },
    },
  },
  jobs: [keepUpToDate, syncConnection, finishLeftLink, endAccessByJob],
  /** Loads Plaid's client. That takes a second, in which nobody would be answered later on. */
  async start(services) {
    if (!services.settings.plaid) return;
    await loadClient();
    void keepEnding(services);
  },
  async onNewsWanted(scope, credentialIds) {
    for (const id of credentialIds) await wantNews(scope, id);
  },
  listOwnTransactions: listTold,
  onAccountRestored: startAfresh,
  async onLoginChanged(scope, accountId, credentialId) {
    await expectAgain(scope, accountId);
    await readAnew(scope, credentialId);
  },
  async onAccountUpdated(scope, accountId, { deactivatedAt }) {
    if (deactivatedAt === null) await startAfresh(scope, accountId);
  },
  async onConnectionChanged(scope, credentialId, event) {
    if (event !== 'disabled' && event !== 'deleted') return;
    const { numDeletedRows } = await scope.db
      .deleteFrom('plaidItem')
      .where('credentialId', '=', credentialId)
      .executeTakeFirstOrThrow();
    if (numDeletedRows > 0n) await scope.schedule(endAccessByJob, null);
  },
  beforeHouseholdDeleted: (context) => Promise.resolve(endAccessOnceGone(context)),
};
