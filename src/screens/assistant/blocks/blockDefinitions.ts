import { isPlainObject } from 'es-toolkit';
import type { TransactionFilterInput } from '@common/generated/graphql';

/** A kind of block that a message may hold, by the tag of its fence. */
export interface BlockDefinition<Data = unknown> {
  type: string;
  /** Throws when the content makes no data. What is cut off gives the full shape, with lists that may be empty. */
  parse: (content: string, incomplete: boolean) => Data;
}

export interface IdsData {
  ids: string[];
}

export interface TagRow {
  ID?: string;
  Name?: string;
  Color?: string;
  'Transaction Count'?: string;
}

export interface ChartData {
  chartData: { label: string; values: number[] }[];
  columns: { label: string; valueType: string }[];
}

export interface TableCell {
  /** "text"; anything else refers to an entity, whose `value` stands in until it is known. */
  type: string;
  value: string;
  entityType?: string;
  entityId?: string;
  /** Of the figure that stands beside an entity. Earlier answers have none. */
  filters?: TransactionFilterInput;
}

type Fields = Record<string, unknown>;

/** Nothing for a text that isn't JSON. */
function tryParseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

const readList = (value: unknown) => (Array.isArray(value) ? (value as unknown[]) : []);
const readRecords = (value: unknown) => readList(value).filter(isPlainObject) as Fields[];
const readText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');
const readOptionalText = (value: unknown) => readText(value) || undefined;
const readTexts = (value: unknown) => readList(value).map(readText);
const readNumber = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);

function defineBlock<Data>(type: string, read: (body: Fields) => Data): BlockDefinition<Data> {
  return {
    type,
    parse(content, incomplete) {
      const body = tryParseJson(content);
      if (isPlainObject(body)) return read(body as Fields);
      if (incomplete) return read({});
      throw new Error(`The content of a ${type} block is no JSON record.`);
    },
  };
}

const readIds = ({ ids }: Fields): IdsData => ({ ids: [...new Set(readTexts(ids).filter(Boolean))] });

const readChart = ({ chartData, columns }: Fields): ChartData => ({
  chartData: readRecords(chartData).map(({ label, values }) => ({
    label: readText(label),
    values: readList(values).map(readNumber),
  })),
  columns: readRecords(columns).map(({ label, valueType }) => ({
    label: readText(label),
    valueType: readText(valueType),
  })),
});

export const TextBlock: BlockDefinition<{ content: string }> = { type: 'text', parse: (content) => ({ content }) };

export const TransactionsBlock = defineBlock('data:transactions', readIds);
/** The ids are those of streams. */
export const RecurringTransactionsBlock = defineBlock('data:recurring', readIds);
export const GoalsBlock = defineBlock('data:goals', readIds);
export const AccountsBlock = defineBlock('data:accounts', readIds);

export const TagsBlock = defineBlock('data:tags', ({ rows }) => ({
  rows: readRecords(rows).map((row): TagRow => ({
    ID: readOptionalText(row.ID),
    Name: readOptionalText(row.Name),
    Color: readOptionalText(row.Color),
    'Transaction Count': readOptionalText(row['Transaction Count']),
  })),
}));

export const PieChartBlock = defineBlock('chart:pie', readChart);
export const BarChartBlock = defineBlock('chart:bar', readChart);
export const LineChartBlock = defineBlock('chart:line', readChart);

export const AppLinkBlock = defineBlock('app:link', ({ url, title, description }) => ({
  url: readText(url),
  title: readText(title),
  description: readText(description),
}));

export const MultipleChoiceBlock = defineBlock('ask:choice', ({ question, choices }) => ({
  question: readText(question),
  choices: readTexts(choices).filter(Boolean),
}));

export const TableBlock = defineBlock('data:table', ({ headers, rows }) => ({
  headers: readTexts(headers),
  rows: readList(rows).map((row) =>
    readRecords(row).map(({ type, value, entityType, entityId, filters }): TableCell => ({
      type: readText(type),
      value: readText(value),
      entityType: readOptionalText(entityType),
      entityId: readOptionalText(entityId),
      filters: isPlainObject(filters) ? filters : undefined,
    })),
  ),
}));

/** A `Map`, so that a tag such as "constructor" names no block. */
export const BLOCKS: ReadonlyMap<string, BlockDefinition> = new Map(
  [
    TextBlock,
    TransactionsBlock,
    RecurringTransactionsBlock,
    GoalsBlock,
    AccountsBlock,
    TagsBlock,
    PieChartBlock,
    BarChartBlock,
    LineChartBlock,
    AppLinkBlock,
    MultipleChoiceBlock,
    TableBlock,
  ].map((definition): [string, BlockDefinition] => [definition.type, definition]),
);
