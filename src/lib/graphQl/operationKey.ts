import { type DocumentNode, Kind } from 'graphql';

/** A document's name, which no other one has. */
export function getOperationKey(query: DocumentNode) {
  const [first] = query.definitions;
  return (first?.kind === Kind.OPERATION_DEFINITION && first.name?.value) || query;
}
