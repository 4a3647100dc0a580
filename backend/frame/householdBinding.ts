import {
  AliasNode,
  AndNode,
  BinaryOperationNode,
  ColumnNode,
  FunctionNode,
  IdentifierNode,
  OnNode,
  OperationNodeTransformer,
  OperatorNode,
  ParensNode,
  PrimitiveValueListNode,
  RawNode,
  ReferenceNode,
  SelectionNode,
  SelectQueryNode,
  TableNode,
  ValueListNode,
  ValueNode,
  ValuesNode,
  WhereNode,
  type ColumnUpdateNode,
  type DeleteQueryNode,
  type InsertQueryNode,
  type JoinNode,
  type OperationNode,
  type UpdateQueryNode,
} from 'kysely';
import type { Db } from './tables.ts';

const COLUMN = 'householdId';

/** The words that SQL text brings into a query, as opposed to the queries and parameters inside it. */
function textOf(node: OperationNode): string {
  if (RawNode.is(node)) {
    return node.sqlFragments
      .map((fragment, index) => fragment + (node.parameters[index] ? textOf(node.parameters[index]) : ''))
      .join('');
  }
  if (IdentifierNode.is(node)) return `"${node.name}"`;
  if (TableNode.is(node)) return textOf(node.table.identifier);
  if (ColumnNode.is(node) || ReferenceNode.is(node)) return textOf(node.column);
  return ValueNode.is(node) && node.immediate ? `'${String(node.value)}'` : '?';
}

/** Rewrites a query so that every household table in it, at any depth, holds one household's rows only. */
class HouseholdBinder extends OperationNodeTransformer {
  readonly #tables: ReadonlySet<string>;
  readonly #householdId: string;

  constructor(tables: ReadonlySet<string>, householdId: string) {
    super();
    this.#tables = tables;
    this.#householdId = householdId;
  }

  protected override transformSelectQuery(original: SelectQueryNode) {
    const node = super.transformSelectQuery(original);
    return this.#bind(node, node.from?.froms ?? []);
  }

  protected override transformUpdateQuery(original: UpdateQueryNode) {
    const node = super.transformUpdateQuery(original);
    return this.#bind(node, [...(node.table ? [node.table] : []), ...(node.from?.froms ?? [])]);
  }

  protected override transformDeleteQuery(original: DeleteQueryNode) {
    const node = super.transformDeleteQuery(original);
    return this.#bind(node, node.from.froms);
  }

  protected override transformJoin(original: JoinNode): JoinNode {
    const node = super.transformJoin(original);
    if (node.joinType === 'RightJoin' || node.joinType === 'FullJoin') {
      throw new Error("A right or full join can't be bound to a household");
    }
    const condition = this.#restrict(node.on?.on, [node.table]);
    return condition ? { ...node, on: OnNode.create(condition) } : node;
  }

  protected override transformInsertQuery(original: InsertQueryNode): InsertQueryNode {
    const node = super.transformInsertQuery(original);
    if (!node.into || !this.#nameOf(node.into)) return node;
    if (node.replace || node.orAction?.action === 'replace') {
      throw new Error('"Replace" could remove a row of another household: use onConflict');
    }
    const { onConflict, columns = [] } = node;
    const updateCondition = onConflict?.updates && this.#restrict(onConflict.updateWhere?.where, [node.into]);
    const given = columns.findIndex(({ column }) => column.name === COLUMN);
    const position = given === -1 ? columns.length : given;
    return {
      ...node,
      columns: columns.toSpliced(position, 1, ColumnNode.create(COLUMN)),
      values: this.#withHouseholdAt(position, node.values),
      onConflict: updateCondition ? { ...onConflict, updateWhere: WhereNode.create(updateCondition) } : onConflict,
    };
  }

  protected override transformColumnUpdate(node: ColumnUpdateNode) {
    if (textOf(node.column).toLowerCase().includes(COLUMN.toLowerCase())) {
      throw new Error("A row can't be handed to another household");
    }
    return super.transformColumnUpdate(node);
  }

  /** SQL text can't be rewritten, so it may not name a household table in any way. */
  protected override transformRaw(node: RawNode) {
    for (const [word] of textOf(node).matchAll(/\w+/g)) {
      if (this.#owns(word)) {
        throw new Error(
          `SQL text can't name "${word}": give it a query, as in sql\`... from \${db.selectFrom(...)} as x\``,
        );
      }
    }
    return super.transformRaw(node);
  }

  #withHouseholdAt(position: number, values?: OperationNode): OperationNode {
    const value = ValueNode.create(this.#householdId);
    if (values && ValuesNode.is(values)) {
      return ValuesNode.create(
        values.values.map((row) =>
          PrimitiveValueListNode.is(row)
            ? PrimitiveValueListNode.create(row.values.toSpliced(position, 1, this.#householdId))
            : ValueListNode.create(row.values.toSpliced(position, 1, value)),
        ),
      );
    }
    if (values && SelectQueryNode.is(values)) {
      const selection = SelectionNode.create(AliasNode.create(value, IdentifierNode.create(COLUMN)));
      const select: SelectQueryNode = { ...values, selections: values.selections?.toSpliced(position, 1, selection) };
      return select;
    }
    throw new Error('An insert into a household table takes values or a select query');
  }

  #bind<Node extends { where?: WhereNode }>(node: Node, sources: readonly OperationNode[]): Node {
    const condition = this.#restrict(node.where?.where, sources);
    return condition ? { ...node, where: WhereNode.create(condition) } : node;
  }

  #restrict(condition: OperationNode | undefined, sources: readonly OperationNode[]) {
    return sources.reduce<OperationNode | undefined>((rest, source) => {
      const name = this.#nameOf(source);
      if (!name) return rest;
      const isOurs = BinaryOperationNode.create(
        ReferenceNode.create(ColumnNode.create(COLUMN), TableNode.create(name)),
        OperatorNode.create('='),
        ValueNode.create(this.#householdId),
      );
      return rest ? AndNode.create(isOurs, ParensNode.create(rest)) : isOurs;
    }, condition);
  }

  /** The name by which the query knows this source, if it is a household table. */
  #nameOf(source: OperationNode): string | undefined {
    if (AliasNode.is(source)) {
      if (!this.#nameOf(source.node)) return undefined;
      if (IdentifierNode.is(source.alias)) return source.alias.name;
      throw new Error("A household table's alias must be a plain name");
    }
    if (TableNode.is(source) && this.#owns(source.table.identifier.name)) return source.table.identifier.name;
    // A full-text table can be searched by calling it.
    return FunctionNode.is(source) && this.#owns(source.func) ? source.func : undefined;
  }

  /** SQLite doesn't tell "Account" from "account". */
  #owns(name: string) {
    return this.#tables.has(name.toLowerCase());
  }
}

/**
 * Gives a database that reads and writes one household's rows only. It takes any query of the builder, common tables
 * and `over` included. A view or a full-text table needs a `householdId` column, and is then bound like a table.
 * SQL text may hold anything but a household table's name; rows come into it as a query:
 *
 *     sql`select date, sum(cents) over (order by date) from ${db.selectFrom('transaction').selectAll()} as t`
 */
export function bindToHousehold(db: Db, tables: ReadonlySet<string>, householdId: string): Db {
  const bound = new WeakSet<object>();
  return db.withPlugin({
    transformQuery({ node, queryId }) {
      bound.add(queryId);
      return new HouseholdBinder(tables, householdId).transformNode(node);
    },
    // A query that was compiled elsewhere arrives here without having been bound.
    transformResult({ result, queryId }) {
      if (!bound.has(queryId)) throw new Error("A compiled query can't be bound to a household: use sql`...`");
      return Promise.resolve(result);
    },
  });
}
