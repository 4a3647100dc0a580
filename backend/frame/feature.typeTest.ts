import type { Feature, Resolvers } from './feature.ts';

// Nothing runs this. The type check fails as soon as one of these contradictions is let through.

/** To the schema. */
export const contradictions: Resolvers[] = [
  // @ts-expect-error A text for an Int.
  { Account: { holdingsCount: () => '3' } },
  // @ts-expect-error Null for a Boolean that is always there.
  { Transaction: { hiddenByAccount: () => Promise.resolve(null) } },
  // @ts-expect-error A record for a list of them.
  { Query: { accounts: () => ({ id: '1' }) } },
  // @ts-expect-error An argument that the field doesn't have.
  { Query: { account: (_: unknown, { name }: { name: string }) => name } },
  // @ts-expect-error A field that the type doesn't have.
  { Account: { nickname: () => 'Jar' } },
];

const name = 'listener';

/** To what earlier features declare. */
export const deafListeners: Feature[] = [
  // @ts-expect-error A hook that nobody calls.
  { name, onTransactionAdded: () => Promise.resolve() },
  // @ts-expect-error One id for a list of them.
  { name, onTransactionsAdded: (_, id: string) => Promise.resolve(void id) },
  // @ts-expect-error A cause that there isn't.
  { name, onTransactionsAdded: (_, _ids, cause) => Promise.resolve(void (cause === 'import')) },
  // @ts-expect-error Records whose deletion isn't told this way.
  { name, references: { transaction: { count: () => Promise.resolve(0), move: () => Promise.resolve() } } },
];
