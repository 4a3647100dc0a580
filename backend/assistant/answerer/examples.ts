/** Questions without a household's names, so that anybody can ask them. */
export const EXAMPLES = [
  'Where did my money go last month?',
  'What are my 10 largest expenses of the last 3 months?',
  'How has my net worth changed this year?',
];
