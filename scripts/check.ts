/*
 * Hands `runChecks` its checks in nested groups, with GENERATION in a group of its own ahead of
 * the others.
 */
import { FORMAT, GENERATION, IMPORT_RULES, LINT, runChecks, TYPES } from './lib/checks.ts';
import { main } from './lib/run.ts';

await main(() => runChecks([[[GENERATION]], [[TYPES, LINT, IMPORT_RULES], [FORMAT]]]));
