/**
 * A migration that has all steps run for the households that are there, from the first on. With several in one update they run once.
 * What earlier releases have left in the queue of the same work would run beside them, in any order.
 */
const runSteps = `
  delete from job where id in (
    select value || household.id from household, json_each('[
      "names anew ", "beginnings ", "beginnings of files ", "late lessons ", "bills paired anew ", "first search ", "another search "
    ]')
  );
  insert into job (id, householdId, name, key, data, dueAt)
    select 'put right ' || id, id, 'updates.putRight', 'steps', '{}', createdAt from household where id is not null
    on conflict do update set data = excluded.data, starts = 0;
`;

export const migrations = {
  'payments to people': runSteps,
};
