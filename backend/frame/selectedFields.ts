import { Kind, type GraphQLResolveInfo } from 'graphql';

/** The names of the plain values that the document selects below the field being resolved, at any depth. */
export function listSelectedLeaves({ fieldNodes, fragments }: GraphQLResolveInfo) {
  const leaves = new Set<string>();
  // It grows while it is gone through, and holds each fragment once, however often that is named.
  const selectionSets = new Set(fieldNodes.map(({ selectionSet }) => selectionSet));
  for (const selectionSet of selectionSets) {
    for (const selection of selectionSet?.selections ?? []) {
      if (selection.kind === Kind.FRAGMENT_SPREAD) selectionSets.add(fragments[selection.name.value]?.selectionSet);
      else if (selection.selectionSet) selectionSets.add(selection.selectionSet);
      else if (selection.kind === Kind.FIELD) leaves.add(selection.name.value);
    }
  }
  leaves.delete('__typename');
  return [...leaves];
}
