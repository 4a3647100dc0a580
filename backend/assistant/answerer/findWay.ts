import { linkBlock } from '../blocks/blocks.ts';
import { toWords } from '../tools/names.ts';
import type { Answer } from '../types.ts';

interface Page {
  title: string;
  path: string;
  description: string;
  /** What somebody does there something to, as `toWords` gives it. */
  things: string[];
}

export const PAGES: Page[] = [
  {
    title: 'Rules',
    path: '/settings/rules',
    description: 'Let transactions be changed as they arrive',
    things: ['rule'],
  },
  {
    title: 'Categories',
    path: '/settings/categories',
    description: 'Add, rename and arrange categories',
    things: ['category', 'category group'],
  },
  { title: 'Tags', path: '/settings/tags', description: 'Add, rename and delete tags', things: ['tag'] },
  {
    title: 'Merchants',
    path: '/settings/merchants',
    description: 'Rename and merge merchants',
    things: ['merchant'],
  },
  {
    title: 'Members',
    path: '/settings/members',
    description: 'See who is in your household, and invite others',
    things: ['member', 'household member', 'partner', 'wife', 'husband', 'spouse'],
  },
  {
    title: 'Businesses',
    path: '/settings/businesses',
    description: 'Keep what belongs to a business apart',
    things: ['business'],
  },
  {
    title: 'Notifications',
    path: '/settings/notifications',
    description: 'Choose what you hear of, and how',
    things: ['notification', 'alert', 'reminder'],
  },
  { title: 'Reports', path: '/reports', description: 'See spending, income and cash flow', things: ['report'] },
  {
    title: 'Goals',
    path: '/goals',
    description: 'Set a target and put money toward it',
    things: ['goal', 'saving goal'],
  },
  { title: 'Budget', path: '/plan', description: 'Plan what each month may cost', things: ['budget'] },
  {
    title: 'Receipt Scanning',
    path: '/scanned-receipts',
    description: 'Add receipts and see those that were read',
    things: ['receipt'],
  },
  {
    title: 'Recurring',
    path: '/recurring',
    description: 'See and change what repeats',
    things: ['bill', 'subscription', 'recurring bill', 'recurring item', 'recurring transaction'],
  },
  {
    title: 'Transactions',
    path: '/transactions',
    description: 'Open one to change, split or delete it',
    things: ['transaction'],
  },
  {
    title: 'Accounts',
    path: '/accounts',
    description: 'Link a bank, or enter a balance yourself',
    things: ['account', 'bank', 'bank account', 'credit card', 'card'],
  },
  {
    title: 'Data',
    path: '/settings/data',
    description: 'Import and export transactions and balances',
    things: ['data', 'history', 'csv', 'csv file', 'file', 'bank statement', 'statement'],
  },
  {
    title: 'Settings',
    path: '/settings',
    description: 'Your profile, security and preferences',
    things: ['password', 'setting', 'profile', 'email', 'email address'],
  },
];

const DEEDS =
  'add|connect|link|create|make|set up|set|start|change|edit|rename|update|delete|remove|close|hide|merge|categorize|invite|split|turn off|turn on|find|see|open|manage|scan|upload|export|import|download';
const ASKS_FOR_A_WAY = new RegExp(
  `^(?:(?:how|where) (?:do|can|could|would) (?:i|we)|how to) (${DEEDS}) (.+)$|^where (is|are) (.+)$`,
);
/** These are done with whole files, whatever is in them. */
const WITH_FILES = ['export', 'import', 'download'];
const ANOTHER = /^(?:another|new|more)\s+/;

/** "How do I add an account?" leads to the page where that is done. */
export function findWay(text: string): Answer | undefined {
  const words = text.toLowerCase().match(/[a-z]+/g) ?? [];
  const [, deed = '', ofDeed, , place] = ASKS_FOR_A_WAY.exec(words.join(' ')) ?? [];
  const thing = toWords((ofDeed ?? place ?? '').replace(/ (?:for|of|in|on|to) .*/, ''))
    .join(' ')
    .replace(ANOTHER, '');
  const known = PAGES.find(({ things }) => things.includes(thing));
  const page = known && WITH_FILES.includes(deed) ? PAGES.find(({ title }) => title === 'Data') : known;
  if (!page) return undefined;
  const { title, path, description } = page;
  return {
    subject: title,
    content: [`You can do that under ${title}.`, ...linkBlock(path, title, description)].join('\n\n'),
  };
}
