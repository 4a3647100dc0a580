/** In their order. */
export const BusinessEntitySetupStep = {
  Introduction: 'Introduction',
  Intent: 'Intent',
  Entities: 'Entities',
  Accounts: 'Accounts',
  Success: 'Success',
  Education: 'Education',
} as const;

/**
 * Each key equals its value, so this union of keys fits the values too.
 */
export type BusinessEntitySetupStep = keyof typeof BusinessEntitySetupStep;
