import {
  AliasNode,
  AndNode,
  BinaryOperationNode,
  ColumnNode,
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
  type DeleteQueryNode,
  type InsertQueryNode,
  type JoinNode,
  type OperationNode,
  type UpdateQueryNode,
} from 'kysely';
import type { Db } from './tables.ts';

const COLUMN = 'householdId';
const TABLE_IN_RAW_SQL = /\b(?:from|join|into|update)\s+["`[]?(\w+)/gi;

/** The table that a value of SQL text stands for, as `sql.table(name)` does. */
function nameInText(node?: OperationNode): string | undefined {
  if (node && RawNode.is(node)) return nameInText(node.parameters[0]);
  return node && TableNode.is(node) ? node.table.identifier.name : undefined;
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

  /** SQL text can't be rewritten, so text that names a household table must bind it by itself. */
  protected override transformRaw(node: RawNode) {
    const text = node.sqlFragments
      .map((fragment, index) => fragment + (nameInText(node.parameters[index]) ?? '?'))
      .join('');
    if (!text.includes(COLUMN)) {
      for (const [, table = ''] of text.matchAll(TABLE_IN_RAW_SQL)) {
        if (this.#tables.has(table)) throw new Error(`SQL text that names "${table}" must filter by ${COLUMN}`);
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
      return this.#nameOf(source.node) && IdentifierNode.is(source.alias) ? source.alias.name : undefined;
    }
    const name = TableNode.is(source) ? source.table.identifier.name : undefined;
    return name && this.#tables.has(name) ? name : undefined;
  }
}

export function bindToHousehold(db: Db, tables: ReadonlySet<string>, householdId: string): Db {
  return db.withPlugin({
    transformQuery: ({ node }) => new HouseholdBinder(tables, householdId).transformNode(node),
    transformResult: ({ result }) => Promise.resolve(result),
  });
}
