import { isEqual, omit, pick, zipWith } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { changesBetween, mergeList } from '../frame/merging.ts';
import { Refusal } from '../frame/refusal.ts';
import type { TransactionRulePreviewInput } from '../generated/resolvers.ts';
import { findOrAddMerchant, recognizeMerchant } from '../merchants/merchants.ts';
import { keepSet, toDefinition, type Definition } from './definition.ts';

type SplitAction = Definition['splitTransactionsAction'];

/** Each of these is one choice: whoever changes a part of it has made it anew. */
const CHOICES: (keyof Definition)[][] = [
  ['actionSetOwner', 'actionSetOwnerIsJoint'],
  ['actionSetBusinessEntity', 'actionSetBusinessEntityIsUnassigned'],
  ['reviewStatusAction', 'needsReviewByUserAction'],
];

const LISTS = [
  'merchantNameCriteria',
  'originalStatementCriteria',
  'categoryIds',
  'accountIds',
  'criteriaOwnerUserIds',
  'criteriaBusinessEntityIds',
  'addTagsAction',
] as const;

/** Gives a merchant's id by its name. */
export const addMerchants = (scope: Scope) => (name: string, field: string) => findOrAddMerchant(scope, name, field);

/** The same, but for the names with which a form opened, whose merchants may have been renamed meanwhile. */
function addTypedMerchants(scope: Scope, { setMerchantAction, splitTransactionsAction }: TransactionRulePreviewInput) {
  const opened = [setMerchantAction, ...(splitTransactionsAction?.splitsInfo ?? []).map((part) => part.merchantName)];
  return async (name: string, field: string) => {
    const known = opened.includes(name) ? await recognizeMerchant(scope, name) : null;
    return known?.id ?? findOrAddMerchant(scope, name, field);
  };
}

/** The editor shows these conditions among those on the merchant's name or on the statement. */
function sortOutTexts(rule: Definition): Definition {
  const { merchantCriteria = [], merchantCriteriaUseOriginalStatement: areOfStatement, ...others } = rule;
  const field = areOfStatement ? 'originalStatementCriteria' : 'merchantNameCriteria';
  return keepSet({ ...others, [field]: [...merchantCriteria, ...(rule[field] ?? [])] });
}

/** Parts have no ids, so they are known by their places, as long as nobody has added or removed one. */
function mergeSplits(stored: SplitAction, opened: SplitAction, sent: SplitAction): SplitAction {
  if (!stored || isEqual(stored, opened)) return sent;
  const hasSameParts = ({ amountType, splitsInfo }: NonNullable<SplitAction>) =>
    amountType === stored.amountType && splitsInfo.length === stored.splitsInfo.length;
  if (!opened || !sent || !hasSameParts(opened) || !hasSameParts(sent)) {
    throw new Refusal("This rule's splits have changed in the meantime. Please open the rule again.");
  }
  const changes = zipWith(opened.splitsInfo, sent.splitsInfo, changesBetween);
  return { ...stored, splitsInfo: stored.splitsInfo.map((split, index) => keepSet({ ...split, ...changes[index] })) };
}

/** What a form changed since it opened with `previous`, laid over the rule of now. */
export async function mergeRule(
  scope: Scope,
  definition: Definition,
  previous: TransactionRulePreviewInput,
  input: TransactionRulePreviewInput,
): Promise<Definition> {
  const stored = sortOutTexts(definition);
  const fields = Object.keys(changesBetween<object>(keepSet(previous), keepSet(input))) as (keyof Definition)[];
  const changed = fields.flatMap((field) => CHOICES.find((choice) => choice.includes(field)) ?? field);
  const toMerchantId = addTypedMerchants(scope, previous);
  const sent = await toDefinition(pick(input, changed), toMerchantId);

  const lists = Object.fromEntries(
    LISTS.filter((field) => changed.includes(field)).map((field) => [
      field,
      mergeList<unknown>(stored[field] ?? [], previous[field] ?? [], input[field] ?? []),
    ]),
  );
  const merged: Definition = keepSet({ ...omit(stored, changed), ...sent, ...lists });
  if (changed.includes('splitTransactionsAction')) {
    const opened = await toDefinition(pick(previous, ['splitTransactionsAction']), toMerchantId);
    merged.splitTransactionsAction = mergeSplits(
      stored.splitTransactionsAction,
      opened.splitTransactionsAction,
      sent.splitTransactionsAction,
    );
  }
  return merged;
}
