declare module '../frame/tables.ts' {
  interface Tables {
    flag: {
      /** "everyone", or the id of a household or a device. */
      audience: string;
      name: string;
      treatment: string;
      /** JSON text. */
      config: string | null;
    };
  }
}

export const migrations = {
  flags: `
    create table flag (
      audience text not null default 'everyone',
      name text not null,
      treatment text not null,
      config text,
      primary key (audience, name)
    );
  `,
};
