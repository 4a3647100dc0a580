import { AliasNode, DeleteQueryNode, InsertQueryNode, TableNode, UpdateQueryNode, type OperationNode } from 'kysely';
import type { Topic } from '../../common/rules/topics.ts';
import type { Feature } from './feature.ts';
import type { Db } from './tables.ts';

export type TopicsOfTables = ReadonlyMap<string, readonly Topic[]>;

export const readTopics = (features: Feature[]): TopicsOfTables =>
  new Map(features.flatMap(({ topics = {} }) => Object.entries(topics)));

function nameOf(node?: OperationNode): string | undefined {
  if (node && AliasNode.is(node)) return nameOf(node.node);
  return node && TableNode.is(node) ? node.table.identifier.name : undefined;
}

function findWrittenTable(node: OperationNode) {
  if (InsertQueryNode.is(node)) return nameOf(node.into);
  if (UpdateQueryNode.is(node)) return nameOf(node.table);
  return DeleteQueryNode.is(node) ? nameOf(node.from.froms[0]) : undefined;
}

/** Adds the topics of each table of which a row is written. */
export function noteChanges(db: Db, topicsOf: TopicsOfTables, changed: Set<Topic>) {
  const waiting = new WeakMap<object, readonly Topic[]>();
  return db.withPlugin({
    transformQuery({ node, queryId }) {
      const topics = topicsOf.get(findWrittenTable(node) ?? '');
      if (topics) waiting.set(queryId, topics);
      return node;
    },
    transformResult({ result, queryId }) {
      if (result.numAffectedRows || result.rows.length > 0) {
        for (const topic of waiting.get(queryId) ?? []) changed.add(topic);
      }
      return Promise.resolve(result);
    },
  });
}
