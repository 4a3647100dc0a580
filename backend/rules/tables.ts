import type { ColumnType } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { Definition } from './definition.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    rule: HouseholdRecord & {
      /** Rules act in this order, which is the order of making. */
      position: number;
      definition: ColumnType<Definition, string, string>;
    };
    /** What a rule changed at one time. Those of the last 30 days before the latest are kept. */
    ruleApplication: HouseholdRecord & { ruleId: string; appliedAt: string; count: number };
  }
}

/** What a rule can do besides linking to a goal, when `rulesOfUpdatedGoals` was written. */
const OTHER_ACTIONS = [
  ...['setMerchantAction', 'setCategoryAction', 'addTagsAction', 'setHideFromReportsAction', 'sendNotificationAction'],
  ...['reviewStatusAction', 'needsReviewByUserAction', 'setLinkToPaydownBudgetAction', 'splitTransactionsAction'],
  ...['actionSetOwner', 'actionSetOwnerIsJoint', 'actionSetBusinessEntity', 'actionSetBusinessEntityIsUnassigned'],
];
const without = (definition: string, fields: string[]) =>
  `json_remove(${definition}, ${fields.map((field) => `'$.${field}'`).join(', ')})`;

export const migrations = {
  rules: `
    create table rule (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      position integer not null,
      definition json_text not null
    );
    create index ruleByPosition on rule (householdId, position);

    create table ruleApplication (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      ruleId text not null references rule (id) on delete cascade,
      appliedAt text not null,
      count integer not null
    );
    create index ruleApplicationByRule on ruleApplication (ruleId, appliedAt);
  `,
  // The update to savings goals used to leave rules with the earlier goal. Its own accounts' money goes on to the new
  // one by a rule that does only this; whatever else the old one does stays with that.
  rulesOfUpdatedGoals: `
    create temp table outdated as
      select rule.*, newGoalId, (
        select json_group_array(accountId) from earlierGoalAllocation where goalId = earlierGoal.id and (
          definition -> '$.accountIds' is null or accountId in (select value from json_each(definition, '$.accountIds'))
        )
      ) as served
      from rule join earlierGoal on earlierGoal.id = definition ->> '$.linkGoalAction'
      join goalsUpdate on goalsUpdate.householdId = rule.householdId and goalsUpdate.completedAt is not null
      where newGoalId is not null;
    insert into rule (id, householdId, position, definition)
      select cast(abs(random() % 900000000000000000) + 100000000000000000 as text), householdId,
        (select max(position) from rule where rule.householdId = outdated.householdId)
          + row_number() over (partition by householdId order by position),
        json_patch(
          json_patch(
            ${without('definition', ['linkGoalAction', ...OTHER_ACTIONS])},
            json_object('linkSavingsGoalAction', newGoalId)
          ),
          iif(served = '[]', '{}', json_object('accountIds', json(served)))
        )
      from outdated where definition -> '$.linkSavingsGoalAction' is null;
    update rule set definition = ${without('definition', ['linkGoalAction'])} where id in (select id from outdated);
    delete from rule where id in (select id from outdated)
      and definition = ${without('definition', ['linkSavingsGoalAction', ...OTHER_ACTIONS])};
    drop table outdated;
  `,
  // Nobody had noted whether a person or a rule chose a category, so each choice counts as a person's. What has a
  // category that was chosen for its merchant, but not for itself, had followed that.
  earlierChoosers: `
    update "transaction" set categorizedBy = 'person' where categoryOverriddenAt is not null;
    update "transaction" set categorizedBy = 'earlierChoice'
      where categoryOverriddenAt is null and exists (
        select 1 from "transaction" as chosen
        where chosen.merchantId = "transaction".merchantId and chosen.householdId = "transaction".householdId
          and chosen.categoryId = "transaction".categoryId and chosen.categoryOverriddenAt is not null
      );
  `,
};
