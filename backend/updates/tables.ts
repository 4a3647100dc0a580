/**
 * Queues all steps of `putRight.ts` for the households that are there. If several migrations of one update do so, the steps run
 * once. Earlier releases may have queued the same work, which would run beside them, in any order.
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
  'loans, homes and own words': runSteps,
  'exceptions, goals and bills': runSteps,
  'moves within the household': runSteps,
  'wallets and equal transfers': runSteps,
  'what wallets held': runSteps,
};
