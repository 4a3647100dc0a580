import { isPlainObject } from 'es-toolkit';
import type { PersistedState } from 'redux-persist';

import { INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS } from '@common/lib/transactionFilters/formValues';

import type { PersistentUiState } from '../persistentUi/slice';

type StoredRoot = PersistedState & { persistentUi?: unknown };

function resetUiField<Field extends keyof PersistentUiState>(field: Field, value: PersistentUiState[Field]) {
  return (stored: StoredRoot | undefined) =>
    stored && isPlainObject(stored.persistentUi) && field in stored.persistentUi
      ? { ...stored, persistentUi: { ...stored.persistentUi, [field]: value } }
      : stored;
}

/** By the version that each one leads to. A new field needs none: what a record lacks takes its initial value. */
export const migrations = {
  1: resetUiField('rapidTransactionReviewFilters', INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS),
  2: resetUiField('collapsedBudgetGroups', {}),
};

export const LATEST_VERSION = Math.max(...Object.keys(migrations).map(Number));
