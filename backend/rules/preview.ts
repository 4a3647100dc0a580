/*
 * Shows what a rule would do before it is saved. The input becomes a definition, the definition
 * becomes conditions and actions, and one query finds the transactions that meet the conditions
 * and would be changed by at least one action. The count and the page share that query, so they
 * agree on which transactions belong.
 */
import { sql } from 'kysely';
import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import { toPage } from '../frame/input.ts';
import type { TransactionPreviewListResultsArgs, TransactionRulePreviewInput } from '../generated/resolvers.ts';
import { findMerchant } from '../merchants/merchants.ts';
import type { Transaction } from '../transactions/transactions.ts';
import { listActions, type Effect } from './actions.ts';
import { selectMatchesOf } from './conditions.ts';
import { hasConditions, toDefinition } from './definition.ts';
import { changesAnything } from './running.ts';

const DEFAULT_PAGE_SIZE = 30;
/** Stands for a merchant that the saved rule would add. */
const NEW_MERCHANT = '';

export type TransactionPreview = Effect & { transaction: Transaction };

/**
 * Gives undefined for a rule without conditions or without actions, which the callers turn into 0
 * and an empty list.
 */
async function prepare(scope: Scope, input: TransactionRulePreviewInput) {
  // Only looks the merchant up, where saving would add it, so that a preview leaves no merchants
  // behind.
  const toMerchantId = async (name: string) => (await findMerchant(scope, toNameKey(name)))?.id ?? NEW_MERCHANT;
  const definition = await toDefinition(input, toMerchantId);
  // The typed name goes along because a merchant that doesn't exist yet has no record to take it
  // from.
  const actions = await listActions(scope, definition, { newMerchantName: input.setMerchantAction?.trim() });
  if (!hasConditions(definition) || actions.length === 0) return undefined;
  return { actions, matches: selectMatchesOf(scope, definition).where(changesAnything(actions)) };
}

export async function countChanges(scope: Scope, input: TransactionRulePreviewInput) {
  const prepared = await prepare(scope, input);
  const row = await prepared?.matches.select(sql<number>`count(*)`.as('count')).executeTakeFirstOrThrow();
  return row?.count ?? 0;
}

/** A page of the transactions that the rule would really change, the newest first, each with what would change. */
export async function listChanges(
  scope: Scope,
  input: TransactionRulePreviewInput,
  wanted: TransactionPreviewListResultsArgs,
) {
  const { size, start } = toPage(wanted, DEFAULT_PAGE_SIZE);
  const prepared = await prepare(scope, input);
  if (!prepared) return [];
  const { actions, matches } = prepared;
  // Each action gets a column of its own, `action0`, `action1` and so on, which tells whether it
  // would change that row. The id settles the order within a day, so pages neither repeat nor skip
  // rows.
  const rows = await matches
    .selectAll()
    .select((eb) => actions.map(({ changes }, index) => eb.parens(changes).as(`action${index}`)))
    .orderBy('date', 'desc')
    .orderBy('id', 'desc')
    .limit(size)
    .offset(start)
    .execute();
  return rows.map((row) => {
    const flags = row as Record<string, unknown>;
    // The index here must count the same list as the columns above, or a row would show another
    // action's effect.
    const effects = actions.filter((_, index) => flags[`action${index}`]).map(({ effect }) => effect);
    // Where two effects set the same field, the later action's holds.
    return effects.reduce<TransactionPreview>((all, effect) => ({ ...all, ...effect }), { transaction: row });
  });
}
