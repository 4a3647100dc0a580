import type { Scope } from '../../frame/context.ts';
import { Refusal } from '../../frame/refusal.ts';
import type { RunTool, Tool } from '../types.ts';

/** What a tool can be told: for a language model its schema, for the tool its checked value. */
interface Parameter<Value> {
  schema: Record<string, unknown>;
  read: (value: unknown) => Value | undefined;
  isRequired?: boolean;
}

export type Arguments<Parameters> = {
  [Name in keyof Parameters]?: Parameters[Name] extends Parameter<infer Value> ? Value : never;
};

interface Definition<Parameters, Data> {
  name: string;
  description: string;
  parameters: Parameters;
  describe: (args: Arguments<Parameters>) => { title: string; detail?: string };
  run: (scope: Scope, args: Arguments<Parameters>) => Promise<{ data: Data; blocks: string[] }>;
  tellModel?: Tool['tellModel'];
}

interface TypedTool<Args, Data> extends Tool {
  run: (scope: Scope, args: Record<string, unknown>) => Promise<{ data: Data; blocks: string[] }>;
  /** Never there: it carries the arguments' types for `useTool`. */
  takes?: (args: Args) => void;
}

const DAY = /^\d{4}-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/;

export const day = (description: string): Parameter<string> => ({
  schema: { type: 'string', description: `${description}, as yyyy-MM-dd` },
  read: (value) => (typeof value === 'string' && DAY.test(value) ? value : undefined),
});

export const words = (description: string, isRequired = false): Parameter<string> => ({
  schema: { type: 'string', description },
  read: (value) => (typeof value === 'string' && value.trim() ? value.trim() : undefined),
  isRequired,
});

export const oneOf = <const Option extends string>(
  description: string,
  options: readonly Option[],
): Parameter<Option> => ({
  schema: { type: 'string', enum: options, description },
  read: (value) => options.find((option) => option === value),
});

export const listOf = (description: string): Parameter<string[]> => ({
  schema: { type: 'array', items: { type: 'string' }, description },
  read: (value) => (Array.isArray(value) && value.every((item) => typeof item === 'string') ? value : undefined),
});

export const amount = (description: string): Parameter<number> => ({
  schema: { type: 'number', description },
  read: (value) => (typeof value === 'number' && value >= 0 ? value : undefined),
});

export const flag = (description: string): Parameter<boolean> => ({
  schema: { type: 'boolean', description },
  read: (value) => (typeof value === 'boolean' ? value : undefined),
});

/** A question was narrowed to something that the tool can't heed. */
export class UnknownArgument extends Refusal {}

/** Absent, null and empty texts are the same to a language model. What is unknown or can't be read is refused. */
function readArguments<Parameters extends Record<string, Parameter<unknown>>>(
  parameters: Parameters,
  given: Record<string, unknown>,
) {
  const unknown = Object.keys(given).find((name) => !Object.hasOwn(parameters, name));
  if (unknown !== undefined) {
    throw new UnknownArgument(
      `There is no argument "${unknown}", only ${Object.keys(parameters).join(', ') || 'none at all'}.`,
    );
  }
  const entries = Object.entries(parameters).map(([name, { read, isRequired }]) => {
    const value = given[name];
    const isGiven = value !== undefined && value !== null && value !== '';
    const known = isGiven ? read(value) : undefined;
    if (known === undefined && (isGiven || isRequired)) throw new Refusal(`"${name}" is missing or can't be read.`);
    return [name, known] as const;
  });
  return Object.fromEntries(entries) as Arguments<Parameters>;
}

export function defineTool<Parameters extends Record<string, Parameter<unknown>>, Data>({
  parameters,
  describe,
  run,
  ...tool
}: Definition<Parameters, Data>): TypedTool<Arguments<Parameters>, Data> {
  return {
    ...tool,
    parameters: {
      type: 'object',
      properties: Object.fromEntries(Object.entries(parameters).map(([name, { schema }]) => [name, schema])),
      required: Object.keys(parameters).filter((name) => parameters[name]?.isRequired),
    },
    describe: (args) => describe(readArguments(parameters, args)),
    run: async (scope, args) => run(scope, readArguments(parameters, args)),
  };
}

/** Runs a tool by its definition, so that arguments and data have their types. */
export const useTool = <Args extends Record<string, unknown>, Data>(
  runTool: RunTool,
  { name }: TypedTool<Args, Data>,
  args: Args,
  isQuiet?: boolean,
) => runTool(name, args, isQuiet) as Promise<{ data: Data; blocks: string[] }>;
