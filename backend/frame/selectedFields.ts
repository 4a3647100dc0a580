import { Kind, type GraphQLResolveInfo, type SelectionSetNode } from 'graphql';

/** The names of the plain values that the document selects below the field being resolved, at any depth. */
export function listSelectedLeaves({ fieldNodes, fragments }: GraphQLResolveInfo) {
  const leavesOf = (selectionSet?: SelectionSetNode): string[] =>
    (selectionSet?.selections ?? []).flatMap((selection) => {
      if (selection.kind === Kind.FRAGMENT_SPREAD) return leavesOf(fragments[selection.name.value]?.selectionSet);
      return selection.kind === Kind.FIELD && !selection.selectionSet
        ? selection.name.value
        : leavesOf(selection.selectionSet);
    });
  return fieldNodes.flatMap(({ selectionSet }) => leavesOf(selectionSet)).filter((name) => name !== '__typename');
}
