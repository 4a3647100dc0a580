import type { Scope } from '../frame/context.ts';
import { formatCents } from '../frame/money.ts';
import { isAmong } from '../frame/search.ts';
import { notify, type News } from '../notifications/notify.ts';

/** More than these are told of together: an import can bring hundreds at once. */
const MAX_SINGLE = 5;

type Told = Pick<News, 'type' | 'title' | 'userIds'>;

const pathTo = (id: string) => `transactions/${id}`;

/** What there is to tell of each transaction, the latest last. The parts of a split are told of as a whole. */
export async function describeTransactions({ db }: Scope, ids: string[], news: Told) {
  const rows = await db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .innerJoin('account', 'account.id', 'accountId')
    .select(['transaction.id', 'date', 'cents', 'merchant.name as merchant', 'account.name as account'])
    .where(isAmong('transaction.id', ids))
    .where('parentId', 'is', null)
    .orderBy('date')
    .orderBy('transaction.id')
    .execute();
  return rows.map(({ id, date, cents, merchant, account }) => {
    const amount = formatCents(Math.abs(cents));
    const body =
      cents > 0
        ? `${amount} received from ${merchant} in ${account}.`
        : `${amount} spent at ${merchant} from ${account}.`;
    return { date, news: { ...news, body, url: pathTo(id), key: `${news.type} ${id}` } satisfies News };
  });
}

/** Tells of transactions that have just come, of each once. */
export async function notifyOfTransactions(scope: Scope, ids: string[], news: Told) {
  const described = await describeTransactions(scope, ids, news);
  if (described.length <= MAX_SINGLE) {
    for (const each of described) await notify(scope, each.news);
    return;
  }
  const body = `${described.length} transactions at once, the latest of them: ${described.at(-1)?.news.body}`;
  await notify(scope, { ...news, body, url: 'transactions' });
}

/** Takes back what was told of transactions that go, since it would lead nowhere. */
export async function forgetNews({ db }: Scope, ids: string[]) {
  await db
    .deleteFrom('notification')
    .where(isAmong('action', ids.map(pathTo)))
    .execute();
}
