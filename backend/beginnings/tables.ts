export const migrations = {
  // Puts right the pasts that households have.
  earlier: `
    insert into job (id, householdId, name, data, dueAt)
      select 'beginnings ' || id, id, 'beginnings.settle', 'null', createdAt from household where id is not null;
  `,
};
