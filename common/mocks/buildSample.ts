import { once } from 'es-toolkit';

import { outline } from '../generated/sampleSchema';
import { sampleLeaf } from './sampleLeaf';
import type { DeepPartial, RecordOutline, Sample } from './types';

export function getRecordOutline(typeName: string): RecordOutline {
  const record = outline.records[typeName];
  if (!record) throw new Error(`The sample schema has no type ${typeName}. Run "npm run codegen".`);
  return record;
}

/** The record type that stands for a field's type: itself, or the first member of a union or an interface. */
export function getSampledType(typeName: string): string | undefined {
  return typeName in outline.records ? typeName : outline.members[typeName]?.[0];
}

/** Fully built, one account holds thousands of records, so a relation is built when it is first read. */
function defineLazily(record: object, name: string, build: () => unknown) {
  let read = once(build);
  Object.defineProperty(record, name, {
    enumerable: true,
    configurable: true,
    get: () => read(),
    set: (value: unknown) => (read = () => value),
  });
}

function buildSample(typeName: string, overrides: object, visited: ReadonlySet<string>): object {
  const { key, isInput, fields } = getRecordOutline(typeName);
  const path = new Set(visited).add(key);

  function buildDefault(fieldName: string, fieldType: string, listDepth: number): unknown {
    if (listDepth > 0) return [buildDefault(fieldName, fieldType, listDepth - 1)];
    const nested = getSampledType(fieldType);
    if (!nested) return sampleLeaf(typeName, fieldName, fieldType);
    // A type that is already on the way down here is cut to an empty record, which ends every cycle.
    return path.has(getRecordOutline(nested).key) ? {} : buildSample(nested, {}, path);
  }

  const sample: Record<string, unknown> = isInput ? {} : { __typename: typeName };
  for (const [name, { type, listDepth }] of Object.entries(fields)) {
    if (Object.hasOwn(overrides, name)) sample[name] = Reflect.get(overrides, name);
    else if (getSampledType(type)) defineLazily(sample, name, () => buildDefault(name, type, listDepth));
    else sample[name] = buildDefault(name, type, listDepth);
  }
  return sample;
}

/** A factory fills every field. An override replaces its field whole: nothing is merged into it. */
export function createFactory<T>(typeName: string) {
  return (overrides?: DeepPartial<T> | null, visited?: ReadonlySet<string> | null) =>
    buildSample(typeName, overrides ?? {}, visited ?? new Set()) as Sample<T>;
}
