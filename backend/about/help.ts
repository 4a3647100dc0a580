import { markup, page } from '../frame/page.ts';

/** Each has the names by which the app's links ask for it. */
const TOPICS: { names: string[]; title: string; text: string }[] = [
  {
    names: ['budgets'],
    title: 'Budgets',
    text: 'Plan an amount for each category or for a whole group, for one month or for all that follow. “Left to budget” is the income that you plan, less everything else that you plan.',
  },
  {
    names: ['flex-budget', 'flex-vs-category-budget'],
    title: 'Flexible or by category',
    text: 'A category budget has a plan for every category. A flexible one has a single amount for everyday spending, beside your fixed and your non-monthly expenses.',
  },
  {
    names: ['rollover'],
    title: 'Rollover',
    text: 'With rollover on, what a category has left at the end of a month is added to the next one, and what it overspent is taken off.',
  },
  {
    names: ['over-allocated-goal-accounts'],
    title: 'When goals count on more than an account holds',
    text: 'Take some of the money back from a goal, or move money into the account.',
  },
  {
    names: ['refunds-in-goals'],
    title: 'Refunds and goals',
    text: 'Money that comes in can’t be linked to a goal. If you were paid back for something that a goal had paid, allocate that amount to the goal again.',
  },
  {
    names: ['debt-paydown'],
    title: 'Paying down debts',
    text: 'Give each debt its interest rate and its monthly payment, and you see when you will be debt-free and what the interest comes to. A card that you pay in full each month needs neither.',
  },
  {
    names: ['debt-avalanche-method', 'debt-snowball-method'],
    title: 'Avalanche and snowball',
    text: 'With the avalanche, extra money goes to the debt with the highest interest rate first, so you pay the least interest. With the snowball it goes to the smallest debt first, so you clear whole debts sooner.',
  },
  {
    names: ['business-tracking-walkthrough'],
    title: 'Businesses',
    text: 'Add a business in the settings, and say which accounts and transactions belong to it. You then see its net income and its assets apart from the household’s.',
  },
  {
    names: ['advisors'],
    title: 'Advisors',
    text: 'There is no advisor program on this server. Whoever runs it names the advisors that it knows. Invite one of them in the settings, under Members, and they get a link to one page with your figures, to read. You can revoke it at any time.',
  },
  {
    names: ['connection-issues', 'connection-status-us'],
    title: 'When an account no longer updates',
    text: 'Its bank usually wants you to sign in again. The account’s page says what is wrong, and how to repair it.',
  },
  {
    names: ['data-providers-and-connections'],
    title: 'Data providers',
    text: 'Banks are reached through a provider. Where there are several for your bank, you can try another if one fails.',
  },
  {
    names: ['ai-assistant', 'ai-in-quorvan'],
    title: 'The assistant',
    text: 'It answers from the figures that you see on the screens, by fixed rules, unless a language model was set up for this server. You can turn it off in the settings, under Preferences.',
  },
];

/** So that whoever came for one topic sees which. */
const STYLE = `
  :target { scroll-margin-top: 48px; }
  article:has(:target) { outline: 2px solid var(--input-focus-border); }
`;

export const showHelp = () =>
  page(
    'Help',
    markup`<p>For anything else, ask whoever runs this server.</p>
      ${TOPICS.map(
        ({ names, title, text }) =>
          markup`<article>${names.map((name) => markup`<a id="${name}"></a>`)}<h2>${title}</h2><p>${text}</p></article>`,
      )}`,
    { layout: 'cards', style: STYLE },
  );
