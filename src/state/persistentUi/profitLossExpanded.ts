/**
 * Holds which rows of a profit and loss view are open, and works out the state after one toggle.
 * Sections are plain flags, while the other rows sit in maps by key that fill up only as rows are
 * toggled. A key missing from a map therefore means the default of its kind of row, not collapsed.
 */
type ExpandedByKey = Record<string, boolean>;

export interface ProfitLossExpandedState {
  totalIncome: boolean;
  householdIncome: boolean;
  householdExpenses: boolean;
  businessEntities: ExpandedByKey;
  businessEntityIncome: ExpandedByKey;
  businessEntityExpenses: ExpandedByKey;
  categoryGroups: ExpandedByKey;
}

/** For each kind of row: the map that holds it, and whether a row that was never toggled is expanded. */
const ROW_SCOPES = {
  businessEntity: { map: 'businessEntities', isExpandedByDefault: true },
  businessEntityIncome: { map: 'businessEntityIncome', isExpandedByDefault: false },
  businessEntityExpenses: { map: 'businessEntityExpenses', isExpandedByDefault: true },
  categoryGroup: { map: 'categoryGroups', isExpandedByDefault: false },
} as const;

const SECTIONS = ['totalIncome', 'householdIncome', 'householdExpenses'] as const;

export type ProfitLossScope = 'section' | keyof typeof ROW_SCOPES;

export const DEFAULT_PROFIT_LOSS_EXPANDED_STATE: ProfitLossExpandedState = {
  totalIncome: true,
  householdIncome: false,
  householdExpenses: false,
  businessEntities: {},
  businessEntityIncome: {},
  businessEntityExpenses: {},
  categoryGroups: {},
};

/**
 * Only reads are trapped. The target has no keys of its own, so a spread or `JSON.stringify` would
 * give an empty object.
 */
const EVERY_KEY_EXPANDED = new Proxy<ExpandedByKey>({}, { get: () => true });

/** For views that force everything open. It answers true for any key, so it can't be stored. */
export const ALL_EXPANDED_STATE: ProfitLossExpandedState = {
  totalIncome: true,
  householdIncome: true,
  householdExpenses: true,
  businessEntities: EVERY_KEY_EXPANDED,
  businessEntityIncome: EVERY_KEY_EXPANDED,
  businessEntityExpenses: EVERY_KEY_EXPANDED,
  categoryGroups: EVERY_KEY_EXPANDED,
};

/**
 * Returns a new state and leaves the given one as it was. A section key that isn't known gives
 * back the same object, so nothing changes.
 */
export function getNextProfitLossExpandedState(
  state: ProfitLossExpandedState,
  scope: ProfitLossScope,
  key: string,
): ProfitLossExpandedState {
  if (scope === 'section') {
    const section = SECTIONS.find((name) => name === key);
    return section ? { ...state, [section]: !state[section] } : state;
  }
  const { map, isExpandedByDefault } = ROW_SCOPES[scope];
  // An untouched `businessEntity` row gives `undefined ?? true`, so its first toggle stores false;
  // an untouched `categoryGroup` row stores true.
  return { ...state, [map]: { ...state[map], [key]: !(state[map][key] ?? isExpandedByDefault) } };
}
