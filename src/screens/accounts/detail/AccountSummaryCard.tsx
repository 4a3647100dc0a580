/*
 * Lists an account's facts as rows on one card, with an edit button in its title bar. Most of the
 * work is choosing rows: credit rows depend on the utilization state, the owner row on a household
 * preference, and the business row on both a setting and the account having a business. Either a
 * value row or an institution row is drawn, never both. Both edit controls open the same modal
 * with the account's id.
 */
import { View } from 'react-native';
import { TextButton } from '@/components/kit/buttons/TextButton';
import { Card } from '@/components/kit/layout/Card';
import { CardRow } from '@/components/kit/layout/CardRow';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { QelText } from '@/components/qel/QelText';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { openURL } from '@/lib/links/openURL';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { CREDIT_LIMIT_FLAG, getCreditUtilizationState, getRemainingCredit } from '../shared/creditUtilization';
import { EditAccountScreenRoute } from '../routes';
import { BusinessEntityLogo } from '@/screens/businessEntities/shared/BusinessEntityLogo';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { APPLE_CARD_DATA_PROVIDER, AccountTypeName } from '@common/constants/accounts';
import {
  AccountSummaryCardAccountFieldsFragmentDoc,
  type AccountSummaryCardAccountFieldsFragment,
} from '@common/generated/graphql';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { AccountSummaryCreditUtilization } from './AccountSummaryCreditUtilization';

/** What no institution holds. Unless somebody keeps its value up by hand, a service looks it up. */
const VALUED_TYPES: readonly string[] = [AccountTypeName.REAL_ESTATE, AccountTypeName.VEHICLE];

/** An account's facts, and how much of its credit is in use. */
export function AccountSummaryCard({ account }: { account: AccountSummaryCardAccountFieldsFragment }) {
  const { institution, ownedByUser: owner, businessEntity: business } = account;
  const { showModal } = useNavigation();
  // Decides whether the owner row is drawn at all. When it is, an account without an owner is
  // passed on under the shared value, so the row still has something to show.
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const areBusinessesOn = useAreBusinessesOn();
  const creditLimitEnabled = useIsFeatureFlagOn(CREDIT_LIMIT_FLAG, 'on');
  // The flag goes in with the account's fields, so one function settles the whole choice. Of its
  // results, 'show-utilization' draws the meter and the remaining credit, 'set-limit' draws a
  // button that opens the edit modal, and with any other no credit row appears.
  const utilization = getCreditUtilizationState({ ...account, creditLimitEnabled });
  // Decides between a link and plain text in the institution row. A truthy url also proves that
  // the institution exists, which is why its name is read there without a null check.
  const website = institution?.url;
  // Both parts are needed: a vehicle that isn't manual gets the value row, while a manual vehicle
  // gets the institution row. So does a bank account, whether manual or not.
  const isValueLookedUp = !account.isManual && VALUED_TYPES.includes(account.type.name);
  // A fallback for the institution row, read only when there is no institution name. A manual
  // vehicle without an institution thus reads "Manual account", unless its data provider is Apple
  // Card.
  const origin = account.dataProvider === APPLE_CARD_DATA_PROVIDER ? 'Apple Card' : 'Manual account';
  // Shared by the title bar's button and "Set credit limit", as the limit is set in the same
  // modal.
  const edit = () => showModal(EditAccountScreenRoute, { accountId: account.id });

  // "Last updated" carries isLast and is drawn unconditionally, so the card ends the same way
  // whichever optional rows are left out above it. A new row belongs before it.
  return (
    <Card
      title="Summary"
      controls={
        <TextButton aria-label="Edit account" onPress={edit}>
          Edit
        </TextButton>
      }
    >
      {utilization === 'show-utilization' && (
        <>
          <View className="border-b border-divider-primary px-default py-sm">
            <AccountSummaryCreditUtilization displayBalance={account.displayBalance} limit={account.limit} />
          </View>
          <CardRow compact title="Credit remaining">
            {formatCurrency(getRemainingCredit(account))}
          </CardRow>
        </>
      )}
      {utilization === 'set-limit' && (
        <CardRow compact title="Credit limit">
          <View>
            <TextButton onPress={edit}>Set credit limit</TextButton>
          </View>
        </CardRow>
      )}
      {isValueLookedUp ? (
        <CardRow compact title="Value">
          Looked up every month
        </CardRow>
      ) : (
        <CardRow compact title="Institution">
          {website ? (
            <View className="shrink">
              <TextButton onPress={() => void openURL(website)}>{institution.name}</TextButton>
            </View>
          ) : (
            (institution?.name ?? origin)
          )}
        </CardRow>
      )}
      <CardRow compact title="Type">
        {account.subtype.display}
      </CardRow>
      {hasOwners && (
        <CardRow compact title="Owner">
          <OwnershipAvatar
            userId={owner?.id ?? OWNERSHIP_SHARED_VALUE}
            userName={owner?.displayName}
            userProfilePictureUrl={owner?.profilePictureUrl}
            textSize="small"
          />
        </CardRow>
      )}
      {areBusinessesOn && business && (
        <CardRow compact title="Business">
          <View className="shrink flex-row items-center gap-xs">
            <BusinessEntityLogo
              logoUrl={business.logoUrl}
              color={business.color}
              size={20}
              iconSize={12}
              borderRadius={6}
            />
            <QelText size="sm" numberOfLines={1} className="shrink">
              {business.name}
            </QelText>
          </View>
        </CardRow>
      )}
      <CardRow compact isLast title="Last updated">
        <RelativeDateLabel date={account.displayLastUpdatedAt} size="small" />
      </CardRow>
    </Card>
  );
}

// Lets a query reach the fragment document through the component that needs its fields.
AccountSummaryCard.fragments = { AccountSummaryCardAccountFields: AccountSummaryCardAccountFieldsFragmentDoc };
