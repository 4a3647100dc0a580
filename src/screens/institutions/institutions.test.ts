/*
 * Checks the rules behind the institution screens: how a connection's health becomes a title and a
 * colour, which notice is shown, in which order data providers are tried, how credentials are
 * sorted, and what the status lookup gives back. Nearly all of it is tables of cases, where a row
 * holds the input and the expected outcome and the test's title spells out the rule. The functions
 * are called directly, without rendering anything. The lookups run the real API object over a
 * stubbed fetch, so the handling of status codes is covered too.
 */
import { captureException } from '@/lib/errors/errorService';
import { lightTheme } from '@/theme/Theme';
import { DataProviderLegacy } from '@common/generated/graphql';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';
import { sortCredentials } from './credentials';
import { getInstitutionDataProviders, getOrderedInstitutionDataProviders } from './dataProviders';
import { getDataProviderMetricsItemFromInstitutionMetrics, institutionsApi } from './institutionsApi';
import {
  evaluateInstitutionStatusColor,
  evaluateInstitutionStatusTitle,
  getConnectionStatuses,
  getDisplayName,
  type InstitutionStatus,
} from './institutionStatus';
import { getMetricScaleColor } from './components/MetricPill';
import { getNoticeForInstitution } from './notices';

// With the error service mocked, the lookup tests can count reports instead of sending them.
jest.mock('@/lib/errors/errorService');

const { PLAID, MX, FINICITY, COINBASE } = DataProviderLegacy;

beforeEach(() => createTestStore());

type Health = InstitutionStatus | null;
/**
 * The tuple is in the order balances, transactions, overall, and the tables below rely on it. The
 * cast lets a bare object stand for an institution.
 */
const connect = (dataProvider: DataProviderLegacy, [balanceStatus, transactionsStatus, status]: Health[]) =>
  getConnectionStatuses({ dataProvider, institution: { balanceStatus, transactionsStatus, status } as object });

// Title and colour are checked together because they can part ways: a disconnected PLAID
// connection still reads "Healthy" but turns to the secondary colour. For FINICITY three times
// DOWN still gives "Healthy", while updateRequired gives "Disconnected". In the last row
// newConnectionsDisabled changes the colour but not the title.
test.each([
  // balances, transactions, overall
  [PLAID, ['DEGRADED', 'DOWN', 'HEALTHY'], {}, 'Offline', 'danger'],
  [PLAID, [null, 'HEALTHY', 'DOWN'], {}, 'Offline', 'danger'],
  [PLAID, [null, null, null], {}, 'Healthy', 'success'],
  [DataProviderLegacy.ZILLOW, ['HEALTHY', 'DEGRADED', null], {}, 'Issues reported', 'warning'],
  [FINICITY, ['DOWN', 'DOWN', 'DOWN'], {}, 'Healthy', 'success'],
  [FINICITY, ['DOWN', 'DOWN', 'DOWN'], { updateRequired: true }, 'Disconnected', 'danger'],
  [PLAID, ['HEALTHY', 'HEALTHY', null], { disconnected: true }, 'Healthy', 'secondary'],
  [MX, ['DOWN', null, null], { updateRequired: true, newConnectionsDisabled: true }, 'Disconnected', 'secondary'],
] as const)('%s with %j and %j is "%s", in the colour "%s"', (provider, health, flags, title, color) => {
  // The rows are readonly because of `as const`, which also keeps the colour names as literal
  // types, so the tuple is copied into an array that `connect` accepts.
  const statuses = connect(provider, [...health]);
  expect(evaluateInstitutionStatusTitle({ ...statuses, ...flags })).toBe(title);
  expect(evaluateInstitutionStatusColor({ ...statuses, ...flags, theme: lightTheme })).toBe(
    lightTheme.variables.color.content[color],
  );
});

// Some names have a spelling of their own, whatever the letter case; others are split at
// underscores and get a capital for each word.
test.each([
  ['mx', 'MX'],
  ['PLAID', 'Plaid'],
  ['APPLE_FINANCE_KIT', 'Apple Finance Kit'],
  ['data provider', 'Data Provider'],
])('the provider %s is called %s', (provider, name) => expect(getDisplayName(provider)).toBe(name));

describe('the notice for an institution', () => {
  // By default a notice names no provider and belongs to 'bank', the institution that is asked
  // about below.
  const notice = (id: string, severity: string, dataProvider: string | null = null, institutionId = 'bank') => ({
    id,
    severity,
    dataProvider,
    institutionId,
  });
  // The first rows follow the weights in `getNoticeForInstitution`: a major notice without a
  // provider weighs 2 * 2 = 4 and beats a minor one that names it, at 2 * 1 + 1 = 3. Two major
  // ones that both name it weigh 5, and the earlier stays. An unknown severity with a provider
  // comes to -2 + 1 = -1, below a plain info at 0.
  test.each([
    ['the gravest', [notice('a', 'major'), notice('b', 'minor', 'PLAID')], 'plaid', 'a'],
    ['of equals the one that names the provider', [notice('a', 'major'), notice('b', 'major', 'PLAID')], 'plaid', 'b'],
    ['of those the earliest', [notice('a', 'major', 'PLAID'), notice('b', 'major', 'plaid')], 'PLAID', 'a'],
    ['none of another provider', [notice('a', 'critical', 'MX')], 'plaid', undefined],
    ['none of any provider where none is asked for', [notice('a', 'critical', 'MX')], undefined, undefined],
    ['none of another institution', [notice('a', 'critical', null, 'other')], 'plaid', undefined],
    ['an unknown severity last', [notice('a', 'odd', 'PLAID'), notice('b', 'info')], 'plaid', 'b'],
  ])('is %s', (_, notices, provider, id) => {
    // No match gives null, which the optional chain turns into the undefined of the table.
    expect(getNoticeForInstitution(notices, 'bank', provider)?.id).toBe(id);
  });
});

// FINICITY is preferred in the third row but has no institution id there, so it drops out of the
// order and its position is -1. COINBASE is listed without an id. The last column is the provider
// to try next, undefined after the last one.
test.each([
  [
    { preferredDataProvider: PLAID, firstBackupDataProvider: MX, plaidInstitutionId: '1', mxInstitutionId: '2' },
    [PLAID, MX],
    PLAID,
    0,
    MX,
  ],
  [
    { preferredDataProvider: PLAID, firstBackupDataProvider: MX, plaidInstitutionId: '1', mxInstitutionId: '2' },
    [PLAID, MX],
    MX,
    1,
    undefined,
  ],
  [{ preferredDataProvider: FINICITY, plaidInstitutionId: '1' }, [PLAID], FINICITY, -1, undefined],
  [{ preferredDataProvider: COINBASE }, [COINBASE], COINBASE, 0, undefined],
])('%j is reached through %j; %s stands at %d, before %s', (institution, order, tried, position, fallback) => {
  expect(getOrderedInstitutionDataProviders(institution).map(({ dataProvider }) => dataProvider)).toEqual(order);
  const { dataProviderPriority0, fallbackInstitutionDataProvider } = getInstitutionDataProviders(institution, tried);
  expect([dataProviderPriority0, fallbackInstitutionDataProvider?.dataProvider]).toEqual([position, fallback]);
});

// The ended credential needs a login too and its name would sort first, so it proves that having
// ended outweighs both. The rest go by name.
test('connections that need a login come first, ended ones last', () => {
  const make = (name: string, state: object = {}) => ({ updateRequired: false, institution: { name }, ...state });
  const ended = make('Alder', { updateRequired: true, disconnectedFromDataProviderAt: '2026-01-01' });
  const credentials = [ended, make('cedar'), make('Birch'), make('Willow', { updateRequired: true })];
  expect(sortCredentials(credentials).map(({ institution }) => institution.name)).toEqual([
    'Willow',
    'Birch',
    'cedar',
    'Alder',
  ]);
});

// A 404 is quiet just for a numeric id, since the service doesn't know every institution. With
// 'abc' the same status is reported, as is a 500 for any id.
test.each([
  ['123', 404, 0],
  ['abc', 404, 1],
  ['123', 500, 1],
])('the lookup of %s that ends in %d gives nothing, and is reported %d times', async (id, status, reports) => {
  // Each row counts its reports from zero.
  jest.mocked(captureException).mockClear();
  stubFetch(() => ({ status }));
  expect(await institutionsApi.getInstitutionStatusDataById(id)).toBeNull();
  expect(captureException).toHaveBeenCalledTimes(reports);
});

// An answer without data gives undefined, unlike a failed request, which gives null. Callers have
// to cope with both.
test('a lookup finds the metrics of a provider in any letter case, and survives an answer without data', async () => {
  const item = { data_provider: 'plaid', metrics: {} };
  stubFetch(() => ({ body: { data: { data_provider_metrics: [item] } } }));
  const record = await institutionsApi.getInstitutionStatusDataById('bank');
  expect(getDataProviderMetricsItemFromInstitutionMetrics(record, 'PLAID')).toEqual(item);
  stubFetch(() => ({ body: {} }));
  expect(await institutionsApi.getInstitutionStatusDataById('bank')).toBeUndefined();
});

// Values of 0 and 1 share the first colour, a value above the maximum stays at the last one, and a
// maximum of 0 gives the first.
test.each([
  [0, 4, 'poor'],
  [1, 4, 'poor'],
  [2, 4, 'fair'],
  [3, 4, 'good'],
  [9, 4, 'great'],
  [3, 0, 'poor'],
])('%d of %d is %s', (value, max, color) => {
  expect(getMetricScaleColor(value, max, ['poor', 'fair', 'good', 'great'])).toBe(color);
});
