/*
 * Lists the streams of a merchant that the open editor isn't editing, and opens an editor for the
 * one that is pressed. The rows come from that open editor's query, and reload runs it again when
 * something recurring changes, as after a save in the second editor.
 */
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { formatTransactionAmount } from '@/screens/transactions/transactionAmounts';
import { getFrequencyLabel } from '@common/lib/recurring/frequencies';
import type { OtherStream } from './editMerchantValues';
import { EditMerchantScreenRoute } from './routes';

interface Props {
  merchantId: string;
  streams: OtherStream[];
  /**
   * Loads the streams again; its result isn't used here.
   */
  reload: () => unknown;
}

/** What else is recurring at a merchant, as after two became one. Each opens in an editor of its own. */
export function OtherStreams({ merchantId, streams, reload }: Props) {
  const { showModal } = useNavigation();
  useReloadOn(['recurring'], reload);
  // Off is checked before canceled, because a stream that is off also has isActive false: -180
  // that was switched off reads "$180.00 (off)". A missing amount is shown as zero. The second
  // editor hides its menu, so the merchant can't be deleted from there.
  return (
    <RowGroup title="Also recurring at this merchant">
      {streams.map(({ id, frequency, amount, isActive, isOff }) => (
        <InputRow.Button
          key={id}
          showDivider
          title={getFrequencyLabel(frequency)}
          value={`${formatTransactionAmount(amount ?? 0)}${isOff ? ' (off)' : isActive ? '' : ' (canceled)'}`}
          onPress={() => showModal(EditMerchantScreenRoute, { merchantId, streamId: id, hideOptions: true })}
        />
      ))}
    </RowGroup>
  );
}
