import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { useNavigation } from '@/navigation/useNavigation';
import { formatTransactionAmount } from '@/screens/transactions/transactionAmounts';
import type { Mobile_GetEditMerchantQuery } from '@common/generated/graphql';
import { getFrequencyLabel } from '@common/lib/recurring/frequencies';
import { EditMerchantScreenRoute } from './routes';

export type MerchantStream = Mobile_GetEditMerchantQuery['recurringTransactionStreams'][number]['stream'];

/** What else is recurring at a merchant, as after two became one. Each opens in an editor of its own. */
export function OtherStreams({ merchantId, streams }: { merchantId: string; streams: MerchantStream[] }) {
  const { push } = useNavigation();
  if (streams.length === 0) return null;
  return (
    <RowGroup title="Also recurring at this merchant">
      {streams.map(({ id, frequency, amount, isActive }) => (
        <InputRow.Button
          key={id}
          title={getFrequencyLabel(frequency)}
          value={`${formatTransactionAmount(amount ?? 0)}${isActive ? '' : ' (canceled)'}`}
          onPress={() => push(EditMerchantScreenRoute, { merchantId, streamId: id, hideOptions: true })}
        />
      ))}
    </RowGroup>
  );
}
