import type { Resolvers } from './feature.ts';

/** Nothing runs this. The type check fails as soon as one of these contradictions to the schema is let through. */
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
