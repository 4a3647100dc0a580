/*
 * Shows one sample with a heading, inline styles, a link, nested lists, a quote and a table, in
 * the default look and in a smaller one.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { Markdown } from './Markdown';

/**
 * The backticks around `trip` are escaped because the sample is itself a template literal.
 */
const SAMPLE = `## Your month so far

You spent **$1,240** on food & drink, *a little less* than ~~last year~~ in May. [See how we count](https://example.com).

1. Review new transactions
2. Check these categories:
   - Groceries
   - Anything tagged \`trip\`

> Small steps add up.

| Category | Spent |
| --- | --- |
| Groceries | $820 |
| Dining | $420 |`;

const meta = {
  component: Markdown,
  decorators: [inView('p-default')],
  args: { children: SAMPLE },
} satisfies Meta<typeof Markdown>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * Changes only the look, so it can be compared with the default piece by piece.
 */
export const Small: Story = { args: { textSize: 'small', textColor: 'content.secondary', linkGrayUnderline: true } };
