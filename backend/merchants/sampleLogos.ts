import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { newToken } from '../frame/secrets.ts';
import { drawMark, type Mark } from '../images/marks.ts';

/** Where the sample household buys most, and whom it pays or is paid by each month. */
const LOGOS: Record<string, Mark> = {
  'Greenleaf Market': { shape: 'leaf', color: '#3f7d4e' },
  'Harvest & Pine': { shape: 'peak', color: '#8a5a2b' },
  'Bulk Barrel': { shape: 'ring', color: '#b4532a' },
  'Little Wren Coffee': { shape: 'moon', color: '#6b4a3a' },
  'Café Solana': { shape: 'diamond', color: '#c07a1e' },
  'Third Rail Roasters': { shape: 'bars', color: '#3b3f46' },
  'Taquería Paloma': { shape: 'clover', color: '#b23a48' },
  'Ember Pizza': { shape: 'waves', color: '#c4472d' },
  'Parcel & Post': { shape: 'diamond', color: '#2f6690' },
  'Summit Fuel': { shape: 'peak', color: '#2d6a6a' },
  Reelhouse: { shape: 'ring', color: '#5c3d8c' },
  Tunewell: { shape: 'bars', color: '#1f7a5c' },
  'Brightwater Labs Payroll': { shape: 'waves', color: '#1d5fa8' },
  'Hearthmere Home Loans': { shape: 'peak', color: '#7a3b2e' },
  'Axlewood Auto Finance': { shape: 'ring', color: '#2b4a6f' },
  'Little Acorns Preschool': { shape: 'clover', color: '#b9741a' },
  'Valley Power & Gas': { shape: 'diamond', color: '#a8641c' },
  'City Water Works': { shape: 'waves', color: '#2a7f9e' },
  'Skylark Fiber': { shape: 'leaf', color: '#4257b2' },
  'Beacon Mobile': { shape: 'bars', color: '#a3324f' },
  'Larkspur Wireless': { shape: 'clover', color: '#6a4bb0' },
  'Evergreen Mutual': { shape: 'leaf', color: '#2c6b45' },
  'Ironwood Gym': { shape: 'peak', color: '#44484f' },
  'Easel Design Suite': { shape: 'diamond', color: '#8c3f8f' },
  'Kestrel Publishing': { shape: 'moon', color: '#8f3b2f' },
  'Tandem Creative': { shape: 'ring', color: '#0f766e' },
  'Copperpot Shared Kitchen': { shape: 'moon', color: '#9a5a24' },
  'Neighbors Food Bank': { shape: 'clover', color: '#3f7d4e' },
};

export async function addSampleLogos({ db }: Scope) {
  const marks = new Map(Object.entries(LOGOS).map(([name, mark]) => [toNameKey(name), mark]));
  const merchants = await db
    .selectFrom('merchant')
    .select(['id', 'nameKey'])
    .where(isAmong('nameKey', [...marks.keys()]))
    .execute();
  for (const { id, nameKey } of merchants) {
    const mark = marks.get(nameKey);
    if (!mark) continue;
    const content = drawMark(mark);
    const logoId = newToken();
    await db
      .insertInto('image')
      .values({ id: logoId, contentType: 'image/png', extension: 'png', sizeBytes: content.length, content })
      .execute();
    await db.updateTable('merchant').set({ logoId }).where('id', '=', id).execute();
  }
}
