/*
 * Lists merchants with their logos and numbers of transactions, straight from the block's data and
 * without a query of its own.
 */
import { View } from 'react-native';
import { gql } from '@/lib/graphQl/gql';
import { MerchantListItem } from '@/screens/merchants/shared/MerchantListItem';
import { spacePx } from '@/theme/tokens';
import type { MerchantsListBlockFieldsFragment } from '@common/generated/graphql';
import type { BlockProps } from './types';

/**
 * A missing name becomes an empty text and a missing count 0. Rows are keyed by id, so an id may
 * occur only once. Without merchants the view stays empty.
 */
export function MerchantsListBlock({ data: { merchants } }: BlockProps<MerchantsListBlockFieldsFragment>) {
  return (
    <View style={{ marginHorizontal: -spacePx.default }}>
      {merchants?.map(({ id, name, logoUrl, transactionCount }) => (
        <MerchantListItem key={id} name={name ?? ''} logoUrl={logoUrl} transactionCount={transactionCount ?? 0} />
      ))}
    </View>
  );
}
MerchantsListBlock.fragments = {
  MerchantsListBlockFields: gql(`
    fragment MerchantsListBlockFields on MerchantsListBlock {
      merchants {
        id
        name
        logoUrl
        transactionCount
      }
    }
  `),
};
