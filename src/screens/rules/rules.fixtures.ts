/*
 * Provides canned GraphQL answers for the rules list and the rule editor. The sample rules are
 * built by laying a few criteria and actions over a base in which everything is off, and then
 * become the answer to the list query. The editor's answers are a separate array, so the two can
 * be used apart or together. They describe a household without categories, accounts, goals or
 * business entities, but with sample tags and with collaboration tools enabled.
 */
import { GET_CATEGORIES } from '@/screens/categories/shared/documents';
import { GET_HOUSEHOLD_TAGS } from '@/screens/tags/documents';
import { SAMPLE_TAGS } from '@/screens/tags/tags.fixtures';
import {
  Common_GetBusinessEntitiesSummaryDocument,
  Common_GetHouseholdMembersDocument,
  Common_GetHouseholdPreferencesDocument,
  Common_LegacyGoalsMigrationQueryDocument,
} from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { CREATE_EDIT_RULE_SETTINGS_QUERY, RULES_QUERY } from './documents';

/**
 * Gives a list holding a single criterion: contains('AMZN') becomes one entry with operator
 * 'contains' and value 'AMZN'.
 */
const contains = (value: string) => [{ operator: 'contains', value }];

/** All that a rule can have, switched off. */
const NOTHING = {
  merchantCriteriaUseOriginalStatement: false,
  merchantCriteria: [],
  originalStatementCriteria: [],
  merchantNameCriteria: [],
  amountCriteria: null,
  categories: [],
  categoryIds: [],
  accounts: [],
  accountIds: [],
  criteriaOwnerIsJoint: false,
  criteriaOwnerUserIds: [],
  criteriaOwnerUsers: [],
  criteriaBusinessEntityIds: [],
  criteriaBusinessEntityIsUnassigned: false,
  criteriaBusinessEntities: [],
  setMerchantAction: null,
  setCategoryAction: null,
  addTagsAction: [],
  linkGoalAction: null,
  linkSavingsGoalAction: null,
  sendNotificationAction: false,
  setHideFromReportsAction: false,
  setLinkToPaydownBudgetAction: false,
  reviewStatusAction: null,
  needsReviewByUserAction: null,
  unassignNeedsReviewByUserAction: false,
  actionSetOwner: null,
  actionSetOwnerIsJoint: false,
  actionSetBusinessEntity: null,
  actionSetBusinessEntityIsUnassigned: false,
  splitTransactionsAction: null,
  lastAppliedAt: null,
  recentApplicationCount: 0,
};

/**
 * The base is spread first in each rule so that the fields after it win. The spread is shallow:
 * the empty lists that a rule does not override are the same arrays in all three rules, so
 * changing one in place would change the others. The third rule sets neither lastAppliedAt nor
 * recentApplicationCount and thus stands for a rule that has not been applied, with null and 0.
 */
const SAMPLE_RULES = [
  {
    ...NOTHING,
    id: 'rule-1',
    order: 0,
    merchantCriteria: contains('Starbucks'),
    setCategoryAction: { id: 'cat-1', name: 'Coffee', icon: '☕️' },
    lastAppliedAt: '2025-06-01T00:00:00Z',
    recentApplicationCount: 14,
  },
  {
    ...NOTHING,
    id: 'rule-2',
    order: 1,
    merchantCriteria: contains('Whole Foods'),
    setMerchantAction: { id: 'merch-2', name: 'Whole Foods Market' },
    addTagsAction: [{ id: 'tag-2', name: 'Groceries', color: '#13CE66' }],
    lastAppliedAt: '2025-05-20T00:00:00Z',
    recentApplicationCount: 3,
  },
  {
    ...NOTHING,
    id: 'rule-3',
    order: 2,
    originalStatementCriteria: contains('AMZN'),
    setMerchantAction: { id: 'merch-3', name: 'Amazon' },
    setHideFromReportsAction: true,
  },
];

/**
 * The rules are given in ascending order, 0 to 2, matching their positions in the array.
 */
export const rulesAnswer = mockAnswer(RULES_QUERY, { transactionRules: SAMPLE_RULES });

/** What the editor and its parts ask for, besides the preview. */
export const editorAnswers = [
  mockAnswer(CREATE_EDIT_RULE_SETTINGS_QUERY, { categories: [], accounts: [], goalsV2: [], savingsGoals: [] }),
  mockAnswer(Common_GetHouseholdMembersDocument, {}),
  mockAnswer(Common_GetHouseholdPreferencesDocument, { householdPreferences: { collaborationToolsEnabled: true } }),
  mockAnswer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities: [] }),
  mockAnswer(GET_CATEGORIES, { categories: [] }),
  mockAnswer(GET_HOUSEHOLD_TAGS, { householdTransactionTags: SAMPLE_TAGS }),
  mockAnswer(Common_LegacyGoalsMigrationQueryDocument, {}),
];
