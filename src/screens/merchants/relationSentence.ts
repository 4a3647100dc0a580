import { pluralize } from '@common/lib/pluralize';

const verbFor = (count: number) => (count === 1 ? 'is' : 'are');

/** What is still tied to a merchant, to follow "There". The verb goes with the first number. */
export function makeRelationSentence(transactionCount: number, ruleCount: number) {
  const counts = [
    { count: transactionCount, noun: 'transaction' },
    { count: ruleCount, noun: 'rule' },
  ].filter(({ count }) => count > 0);
  const [first] = counts;
  if (!first) return '';
  return `${verbFor(first.count)} ${counts.map(({ count, noun }) => `${count} ${pluralize(noun, count)}`).join(' and ')}`;
}
