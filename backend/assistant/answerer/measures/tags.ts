/*
 * Answers a question about tags by running the money tool grouped by tag and naming the rows that
 * come back. Where there are no rows, it says so and links to the tag settings instead.
 */
import { toMarkdown } from '../../../notifications/markdown.ts';
import { linkBlock } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { joinNames } from '../findNames.ts';
import { compose } from '../sentences.ts';
import type { Measure } from './measure.ts';

/** "Which tags do I have?" */
export const tags: Measure = {
  noun: 'tags',
  examples: ['Which tags do I have?'],
  marks: ['by tag', 'tell held'],
  names: [],
  answers: ['tell count'],
  async tell({ by, runTool }) {
    // Any other grouping gets undefined before a tool is run.
    if (by !== 'tag') return undefined;
    const { data, blocks } = await useTool(runTool, sumMoney, { by: 'tag' });
    // Names become Markdown here because the sentence below is Markdown itself, with its count in
    // bold.
    const names = data.rows.map(({ name }) => toMarkdown(name));
    if (names.length === 0) {
      return compose(
        'Tags',
        ['None of your transactions has a tag.'],
        linkBlock('/settings/tags', 'Tags', 'Add, rename and delete tags'),
      );
    }
    return compose('Tags', [`Your transactions have **${names.length}** different tags: ${joinNames(names)}.`], blocks);
  },
};
