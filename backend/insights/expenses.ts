import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { isAmong } from '../frame/search.ts';
import { listWithForecast } from '../recurring/items.ts';
import { perYear, type Expense } from './opportunity.ts';

/** What each merchant is paid regularly, as the recurring screen lists it, with what comes next. */
export async function readForecasts(scope: Scope) {
  const rows = await listWithForecast(scope, { recurringTypes: ['expense'] }, {});
  return new Map(
    rows.flatMap(({ stream, category, next, accountId }) =>
      stream.merchantId && stream.isActive && stream.cents
        ? [[stream.merchantId, { stream, category, next, accountId, cents: -stream.cents }] as const]
        : [],
    ),
  );
}

export type Forecast = NonNullable<ReturnType<Awaited<ReturnType<typeof readForecasts>>['get']>>;

export const costOf = ({ cents, stream }: Forecast) => perYear(cents, stream);

/** The same with the payments of the last year. */
export async function readExpenses(scope: Scope): Promise<Expense[]> {
  const forecasts = [...(await readForecasts(scope))];
  const payments = await scope.db
    .selectFrom('recurringMatch')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .select(['streamId', 'transaction.date', 'cents'])
    .where(
      isAmong(
        'streamId',
        forecasts.map(([, { stream }]) => stream.id),
      ),
    )
    .where('transaction.date', '>=', shiftDay(scope.today(), { years: -1 }))
    .orderBy('transaction.date')
    .execute();
  const paymentsOf = Map.groupBy(payments, ({ streamId }) => streamId);
  return forecasts.map(([merchantId, { stream, category, cents }]) => ({
    merchantId,
    cents,
    name: stream.name,
    frequency: stream.frequency,
    isApproximate: stream.isApproximate,
    category: category?.systemCategory,
    payments: (paymentsOf.get(stream.id) ?? []).map((payment) => ({ date: payment.date, cents: -payment.cents })),
  }));
}
