import type { Feature } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

export const businessEntities: Feature = {
  name: 'businessEntities',
  migrations,
  resolvers,
  flags: { 'feat-business-entities-web-mobile': { treatment: 'on' } },
  async addSample({ db }, { from }) {
    const createdAt = `${from}T12:00:00.000Z`;
    await db
      .insertInto('businessEntity')
      .values({
        id: newId(),
        name: 'Morgan Design Studio',
        notes: "Sam's freelance illustration and design work.",
        color: '#b8eae0',
        structure: 'llc',
        createdAt,
        updatedAt: createdAt,
      })
      .execute();
  },
};
