import * as factories from './factories';
import { mockAssets } from './mockAssets';

const { mockAccountType, mockCategory, mockConfirmTotpDevice, mockPageInfo } = factories;

describe('defaults', () => {
  test('a record starts with its type and lists its fields in code-point order', () => {
    expect(Object.entries(mockPageInfo())).toEqual([
      ['__typename', 'PageInfo'],
      ['endCursor', 'tabgo'],
      ['hasNextPage', true],
      ['hasPreviousPage', false],
      ['startCursor', 'tripudio'],
    ]);
    expect(Object.keys(factories.mockNotificationPreference()).slice(1, 4)).toEqual([
      'EMAIL',
      'PUSH',
      'additionalPreferences',
    ]);
    expect(factories.mockAccountFilters()).not.toHaveProperty('__typename');
  });

  test.each([
    ['mockTotpDevice', '__typename', 'TOTPDevice'],
    ['mockCategory', 'id', expect.stringMatching(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/)],
    ['mockCategory', 'name', expect.stringMatching(/^[a-z]+$/)],
    ['mockCategory', 'icon', 'dollar-sign'],
    ['mockAccount', 'deletedAt', null],
    ['mockAccount', 'logoUrl', expect.stringMatching(/^data:image\/png;base64,iVBOR/)],
    ['mockAccountFilters', 'groups', ['asset']],
    ['mockTransaction', 'date', '2025-01-01'],
    ['mockTransactionAttachment', 'originalAssetUrl', ''],
    ['mockSavingsGoal', 'name', 'Emergency bucket'],
    ['mockSavingsGoal', 'imageStorageProviderId', mockAssets.HOUSE],
    ['mockPaycheck', 'netAmount', 9],
    ['mockPreviewCopySnapshotsInput', 'fromAccountId', 'eos'],
    ['mockPriceHistoryEntry', 'price', 1467685426590015],
    ['mockBlockLink', 'blocks.0.__typename', 'AccountsListBlock'],
    ['mockMessageThread', 'messages.0.__typename', 'AssistantMessage'],
  ] as const)('%s: %s', (factory, path, value) => {
    expect(factories[factory]()).toHaveProperty(path, value);
  });

  test('two calls give equal records that share nothing', () => {
    const [first, second] = [mockCategory(), mockCategory()];
    expect(first).toEqual(second);
    expect(first.group).not.toBe(second.group);
  });

  test('every type builds', () => {
    for (const factory of Object.values(factories)) expect(Object.keys(factory())).not.toHaveLength(0);
  });
});

describe('relations', () => {
  test('a cycle is cut where it returns to a type on the path', () => {
    expect(mockCategory().group?.categories).toEqual([{}]);
    expect(factories.mockAllocationCategory()).toMatchObject({
      children: [{}],
      marketWeights: [{ __typename: 'AllocationCategoryWeight' }],
    });
    expect(factories.mockAllocationCategory().parent).toEqual({});
  });

  test('siblings of one type are both built in full', () => {
    expect(factories.mockPaycheck()).toMatchObject({
      createdBy: { __typename: 'User' },
      owner: { __typename: 'User' },
    });
  });

  test('a visited set holds factory names and is left as it was', () => {
    const visited = new Set(['TotpDevice']);
    expect(mockConfirmTotpDevice(null, visited).device).toEqual({});
    expect([...visited]).toEqual(['TotpDevice']);
    expect(mockConfirmTotpDevice(null, new Set(['TOTPDevice'])).device).toHaveProperty('__typename', 'TOTPDevice');
  });
});

describe('overrides', () => {
  test('replace a field whole, also with null or an empty list', () => {
    const type = { name: 'loan' };
    expect(factories.mockAccountTypeOption({ type }).type).toBe(type);
    expect(mockPageInfo({ endCursor: null }).endCursor).toBeNull();
    expect(mockAccountType({ possibleSubtypes: [] }).possibleSubtypes).toEqual([]);
  });

  test('that name no field are ignored', () => {
    const strangers: object = { __typename: 'Other', colour: 'red' };
    expect(mockPageInfo(strangers)).toEqual(mockPageInfo());
  });
});
