/** A migration that has all steps run for the households that are there. With several in one update they run once. */
const runSteps = `
  insert into job (id, householdId, name, key, data, dueAt)
    select 'put right ' || id, id, 'updates.putRight', 'steps', '{}', createdAt from household where id is not null
    on conflict do nothing;
`;

export const migrations = {
  'payments to people': runSteps,
};
