import { compact } from 'es-toolkit';
import { block } from '../blocks.ts';
import { percent, tellCount, type MakePage } from './page.ts';

const MAX_FACTS = 3;

/** What is nice to tell others. It names no amount. */
export const sharePage: MakePage = (figures, period) => {
  const { totals, before, merchants } = figures;
  const { name, title, unit } = period;
  const { count, savings, savingsRate, spending } = totals;
  if (count === 0) return undefined;
  // Refunds that outweigh the purchases would make more than a whole of either share.
  const hasSpent = spending >= 0;
  const lessSpent = hasSpent && before && before.spending > 0 ? 1 - spending / before.spending : 0;
  const facts = compact([
    hasSpent && savings > 0 && { value: percent(savingsRate), label: 'of income kept' },
    lessSpent >= 0.005 && { value: percent(lessSpent), label: `less spent than the ${unit} before` },
    tellCount(figures, period),
    merchants.length > 1 && { value: merchants.length.toLocaleString('en-US'), label: 'places visited' },
  ]);

  return {
    analyticsName: 'share',
    blocks: [
      block('ShareableBlock', {
        title: `Your ${unit} in a picture`,
        subtitle: 'Share it if you like: it names no amounts.',
        sharedTitle: `My ${title}`,
        sharedSubtitle: 'A look back at my money',
        sharedFooter: 'Reviewed with Quorvan',
        sharedContent: `I’ve just looked back on my ${name} with Quorvan.`,
        children: facts.slice(0, MAX_FACTS).map((fact) => block('InfoBlock', fact)),
      }),
    ],
  };
};
