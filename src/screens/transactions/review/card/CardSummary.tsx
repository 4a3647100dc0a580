/*
 * Draws the head of a review card: logo, merchant, amount, date and, where there are any, the
 * provider's description and the notes. It changes nothing itself. The logo opens the merchant's
 * details, while the name opens the selection of another merchant for this transaction, so the two
 * presses need different ids: the merchant's for the first and the transaction's for the second.
 */
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import type { RapidReviewTransactionFormFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import { SelectMerchantScreenRoute } from '../../routes';
import { formatTransactionAmount, isIncome } from '../../transactionAmounts';

/** Who, how much and when. A press on the name changes the merchant. */
export function CardSummary({ transaction }: { transaction: RapidReviewTransactionFormFieldsFragment }) {
  const { id, merchant, amount, date, pending, notes, dataProviderDescription } = transaction;
  // One opens a screen by its route object, the other by its registered name.
  const { showModal, showModalByName } = useNavigation();

  // The description is left out when it is exactly the merchant's name: "Corner Cafe" isn't
  // written twice, but "CORNER CAFE 12" is drawn below it, as the comparison minds case.
  return (
    <QelView className="grow items-center justify-center gap-2xs border-b border-divider-primary p-default">
      <MerchantLogo
        url={merchant.logoUrl}
        size={48}
        onPress={() => showModalByName('MerchantDetailContainer', { merchantId: merchant.id })}
      />
      <Touchable
        useMinimumArea
        aria-label={`Merchant: ${merchant.name}`}
        onPress={() => showModal(SelectMerchantScreenRoute, { transactionId: id })}
        className="max-w-full flex-row items-center gap-2xs rounded-md px-xs py-2xs"
      >
        <QelText size="lg" weight="medium" numberOfLines={1} className="shrink">
          {merchant.name}
        </QelText>
        <Icon name="chevron-down" color="content.secondary" />
      </Touchable>
      <QelText size="2xl" weight="medium" color={isIncome(amount) ? 'success' : 'primary'} className="tabular-nums">
        {formatTransactionAmount(amount)}
      </QelText>
      <QelText size="sm" color="secondary">
        {isoDateToAbbreviatedMonthDayAndYear(date) + (pending ? ' · Pending' : '')}
      </QelText>
      {!!dataProviderDescription && dataProviderDescription !== merchant.name && (
        <QelText size="xs" color="secondary" numberOfLines={1}>
          {dataProviderDescription}
        </QelText>
      )}
      {!!notes && (
        <QelText size="sm" numberOfLines={2} className="mt-2xs text-center">
          {notes}
        </QelText>
      )}
    </QelView>
  );
}
