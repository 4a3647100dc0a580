import type { Feature, References } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { deleteBusinessEntity } from './businessEntities.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    businessEntity?: References;
  }
}

/** The first has an account of its own. The second has none, and costs more than it earns. */
const SAMPLE = [
  {
    name: 'Morgan Design Studio',
    notes: "Sam's freelance illustration and design work.",
    color: '#b8eae0',
    structure: 'llc',
  },
  {
    name: 'Larkspur Honey',
    notes: "Alex's six beehives. Paid from the joint account.",
    color: '#ffc9b1',
    structure: 'sole_proprietorship',
  },
];

export const businessEntities: Feature = {
  name: 'businessEntities',
  migrations,
  topics: {
    businessEntity: ['businesses', 'accounts', 'transactions'],
  },
  resolvers,
  takesBack: { upsertBusinessEntity: deleteBusinessEntity },
  flags: { 'feat-business-entities-web-mobile': { treatment: 'on' } },
  async addSample({ db }, { from, named }) {
    const createdAt = `${from}T12:00:00.000Z`;
    const businesses = SAMPLE.map(({ name, notes, ...business }) => ({
      ...business,
      name: named(name),
      notes: named(notes),
      id: newId(),
      createdAt,
      updatedAt: createdAt,
    }));
    await db.insertInto('businessEntity').values(businesses).execute();
  },
};
