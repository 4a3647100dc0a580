import { printSchema, stripIgnoredCharacters } from 'graphql';

import { readSchema } from './lib/readSchema.ts';
import { writeGenerated } from './lib/writeGenerated.ts';

/** Writes the whole schema as one compact text, which the placeholder engine loads. */
export function generateSchemaText(): void {
  const text = stripIgnoredCharacters(printSchema(readSchema()));
  writeGenerated('common/generated/schemaText.ts', `export const SCHEMA_TEXT: string = ${JSON.stringify(text)};\n`);
}
