import { outline } from '../generated/sampleSchema';
import { seededRandom } from '../lib/random';
import { mockAssets } from './mockAssets';
import sampleValues from './sampleValues.json';

/** A default that is fixed by hand: a plain value, an enum's member or a key of `mockAssets`. */
type FixedDefault = { value?: unknown; member?: string; image?: string };

const DEFAULTS_BY_TYPE: Record<string, Record<string, FixedDefault>> = sampleValues;

const DEFAULTS_BY_FIELD_NAME: Record<string, FixedDefault> = {
  icon: { value: 'dollar-sign' },
  imageStorageProvider: { value: 'local' },
  imageStorageProviderId: { image: 'HOUSE' },
  logoUrl: { image: 'INSTITUTION_LOGO' },
  originalAssetUrl: { image: 'RECEIPT_IMAGE' },
  archivedAt: { value: null },
  completedAt: { value: null },
  deactivatedAt: { value: null },
  deletedAt: { value: null },
};

const WORDS =
  'aqua arbor aurora caelum campus civis domus fons hortus lumen mare mons navis nox pons porta silva stella terra ventus verbum via villa vita'.split(
    ' ',
  );

type Random = () => number;

/** Seeded by the FNV-1a hash of a text, so that a field keeps its value however the schema around it changes. */
function randomFor(text: string): Random {
  return seededRandom([...text].reduce((hash, char) => Math.imul(hash ^ char.charCodeAt(0), 0x01000193), 0x811c9dc5));
}

const below = (limit: number, random: Random) => Math.floor(random() * limit);
const pick = (items: readonly string[], random: Random) => items[below(items.length, random)];

function toUuid(random: Random): string {
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (digit) =>
    (digit === 'x' ? below(16, random) : 8 + below(4, random)).toString(16),
  );
}

const SCALARS: Record<string, (random: Random) => unknown> = {
  ID: toUuid,
  UUID: toUuid,
  Int: (random) => 10 + below(9990, random),
  Float: (random) => below(101, random) / 10,
  Boolean: (random) => random() < 0.5,
  Date: () => '2025-01-01',
  DateTime: () => '2025-01-01T00:00:00Z',
  DebtPaydownChart: () => [{ date: '2025-01-01', principal: 0, total: 0 }],
  Decimal: () => '0',
  JSON: () => ({}),
  JSONString: () => '',
};

/** The same UUID for the same text. */
export function sampleId(text: string): string {
  return toUuid(randomFor(text));
}

/** The default of a scalar or enum field, or of one element where the field is a list. */
export function sampleLeaf(typeName: string, fieldName: string, fieldType: string): unknown {
  const fixed = DEFAULTS_BY_TYPE[typeName]?.[fieldName] ?? DEFAULTS_BY_FIELD_NAME[fieldName] ?? {};
  if (fixed.image) return mockAssets[fixed.image];

  const random = randomFor(`${typeName}.${fieldName}`);
  const members = outline.enums[fieldType];
  if (members) return members.find((member) => member.toUpperCase() === fixed.member) ?? pick(members, random);
  if ('value' in fixed) return fixed.value;
  return SCALARS[fieldType]?.(random) ?? pick(WORDS, random);
}
