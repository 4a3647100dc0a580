/**
 * Income and transfers of goals that were updated when the update still dropped what was linked. The new goals have this
 * money, so each of their accounts gets an event that takes it off again, on the day of the update.
 */
const DROPPED = `
  select linked.id, linked.householdId, linked.accountId, linked.date, linked.cents, linked.hasSplits,
    earlierGoal.newGoalId as goalId,
    (select min(date) from savingsGoalEvent where goalId = earlierGoal.newGoalId and type = 'migration') as updatedOn,
    goalsUpdate.completedAt
  from "transaction" as linked
  join earlierGoal on earlierGoal.id = linked.earlierGoalId
  join goalsUpdate on goalsUpdate.householdId = linked.householdId and goalsUpdate.completedAt is not null
  join account on account.id = linked.accountId and account.isAsset = 1
  join category on category.id = linked.categoryId
  join categoryGroup on categoryGroup.id = category.groupId and categoryGroup.type <> 'expense'
  where earlierGoal.newGoalId is not null
    and not exists (select 1 from savingsGoalEvent as event where event.transactionId = linked.id)
`;

const NEW_ID = `cast(abs(random() % 900000000000000000) + 100000000000000000 as text)`;

export const migrations = {
  droppedLinks: `
    create temp table dropped as select * from (${DROPPED}) where date <= updatedOn;
    insert into savingsGoalEvent
      (id, householdId, goalId, accountId, type, date, cents, includeInBudget, createdAt)
      select ${NEW_ID}, householdId, goalId, accountId, 'migration', updatedOn, -sum(cents), 0, completedAt
      from dropped where hasSplits = 0 group by goalId, accountId;
    insert into savingsGoalEvent
      (id, householdId, goalId, accountId, transactionId, type, date, cents, includeInBudget, isSplit, createdAt)
      select ${NEW_ID}, householdId, goalId, accountId, id, iif(cents > 0, 'contribution', 'withdrawal'), date, cents, 1,
        hasSplits, completedAt
      from dropped;
    drop table dropped;
  `,
};
