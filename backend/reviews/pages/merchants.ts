import type { Context } from '../../frame/context.ts';
import { found } from '../../frame/refusal.ts';
import { imageUrl } from '../../images/images.ts';
import { loadMerchant } from '../../merchants/merchants.ts';
import { block } from '../blocks.ts';
import type { Figures } from '../figures.ts';

const MAX_MERCHANTS = 6;

export async function merchantsPage(context: Context, { merchants }: Figures) {
  const top = await Promise.all(
    merchants.slice(0, MAX_MERCHANTS).map(async ({ id, count }) => {
      const { name, logoId } = found(await loadMerchant(context, id), 'merchant');
      return { id, name, logoUrl: imageUrl(context, logoId), transactionCount: count };
    }),
  );
  const [first, second] = top;
  if (!first) return undefined;

  const isAhead = first.transactionCount > (second?.transactionCount ?? 0);
  return {
    analyticsName: 'merchants',
    header: block('PageTitleBlock', {
      header: 'Your regulars',
      title: isAhead ? `${first.name} came up most.` : 'You have more than one favorite.',
      subtitle: merchants.length > 1 ? `You paid at ${merchants.length.toLocaleString('en-US')} places.` : null,
    }),
    blocks: [block('MerchantsListBlock', { merchants: top })],
  };
}
