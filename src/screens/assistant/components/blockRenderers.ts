import { AccountsBlockRenderer } from '../blocks/AccountsBlock';
import { AppLinkRenderer } from '../blocks/AppLinkBlock';
import { BarChartBlockRenderer } from '../blocks/BarChartBlock';
import { GoalsBlockRenderer } from '../blocks/GoalsBlock';
import { LineChartBlockRenderer } from '../blocks/LineChartBlock';
import { MultipleChoiceBlockRenderer } from '../blocks/MultipleChoiceBlock';
import { PieChartBlockRenderer } from '../blocks/PieChartBlock';
import { RecurringTransactionsBlockRenderer } from '../blocks/RecurringTransactionsBlock';
import { TableBlockRenderer } from '../blocks/TableBlock';
import { TagsBlockRenderer } from '../blocks/TagsBlock';
import { TextBlockRenderer } from '../blocks/TextBlock';
import { TransactionsBlockRenderer } from '../blocks/TransactionsBlock';
import { indexBlockRenderersByType } from './BlockRenderer';

/** How each kind of block is drawn. */
export const BLOCK_RENDERERS = indexBlockRenderersByType([
  TextBlockRenderer,
  TransactionsBlockRenderer,
  RecurringTransactionsBlockRenderer,
  GoalsBlockRenderer,
  AccountsBlockRenderer,
  TagsBlockRenderer,
  PieChartBlockRenderer,
  BarChartBlockRenderer,
  LineChartBlockRenderer,
  AppLinkRenderer,
  MultipleChoiceBlockRenderer,
  TableBlockRenderer,
]);
