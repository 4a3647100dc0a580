/*
 * Draws one transaction of a preview with the effects of the rule on it. Fields that get replaced
 * are turned into a common shape of text and icon, then shown as old value, arrow, new value.
 * Effects without an old value to compare, such as tags or hiding, become single marked lines.
 * Name, category and amount are there in any case, and the rest appears only where the rule would
 * change it.
 */
import type { PropsWithChildren, ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { MoneyText } from '@/components/kit/text/MoneyText';
import { QelText } from '@/components/qel/QelText';
import { BusinessEntityLogo } from '@/screens/businessEntities/shared/BusinessEntityLogo';
import { BUSINESS_ENTITY_LOGO_SIZES } from '@/screens/businessEntities/shared/constants';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { TransactionTagDots } from '@/screens/tags/TransactionTagDots';
import { DEFAULT_MERCHANT_NAME } from '@common/constants/transactions';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '@common/lib/businessEntitySet';
import type { Maybe } from '@common/lib/guards';
import { OWNERSHIP_SHARED_LABEL, OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import type { GoalPicture } from '@common/lib/savingsGoals/goalImageUri';
import { getDescriptionForReviewStatus } from '@common/lib/transactionFilters/reviewStatus';

type Business = { name: string; logoUrl?: Maybe<string>; color?: Maybe<string> };
type Owner = { id: string; displayName: string; profilePictureUrl?: Maybe<string> };
type Goal = GoalPicture & { name?: Maybe<string> };

/**
 * Fields that start with `new` hold the outcome of the rule, and one that is null, undefined or
 * false means no change. The others describe the transaction as it is now.
 */
type Props = {
  name: Maybe<string>;
  category: string;
  amount: number;
  newName?: Maybe<string>;
  newCategory?: Maybe<string>;
  newHideFromReports?: Maybe<boolean>;
  newIsLinkedToPaydownBudget?: Maybe<boolean>;
  newTags?: Maybe<readonly { name: string; color: string }[]>;
  newReviewStatus?: Maybe<string>;
  newNeedsReviewByUser?: Maybe<{ displayName: string }>;
  newSplitTransactions?: Maybe<boolean>;
  savingsGoal?: Maybe<Goal>;
  newSavingsGoal?: Maybe<Goal>;
  businessEntity?: Maybe<Business>;
  newBusinessEntity?: Maybe<Business>;
  /**
   * Needed beside `newBusinessEntity`, where null already means no change and so can't also say
   * that the business is taken away.
   */
  newBusinessEntityIsUnassigned?: Maybe<boolean>;
  ownedByUser?: Maybe<Owner>;
  newOwnerUser?: Maybe<Owner>;
  /**
   * Plays the same part for owners: it tells a change to shared ownership from no change at all.
   */
  newOwnerIsJoint?: Maybe<boolean>;
};

/**
 * The common shape to which owners, businesses and goals are reduced, so that `Change` needs to
 * know none of them.
 */
type Value = { text: string; icon?: ReactNode };

/**
 * Wraps, so a long new value can move below the old one instead of being squeezed beside it.
 */
const Line = ({ children }: PropsWithChildren) => (
  <View className="flex-row flex-wrap items-center gap-x-xs gap-y-2xs">{children}</View>
);

/** What is there now, and what would take its place. */
function Change({ from, to, isTitle }: { from?: Value; to?: Value; isTitle?: boolean }) {
  // The title is set apart by weight and the other lines by a smaller size. With `from` alone the
  // text stays plain; with both it is struck through and labelled as replaced, since a screen
  // reader wouldn't convey the line; with `to` alone only the arrow and the new value show.
  const look = isTitle ? ({ weight: 'medium' } as const) : ({ size: 'sm' } as const);
  return (
    <Line>
      {from?.icon}
      {from && (
        <QelText
          {...look}
          color={isTitle && !to ? 'primary' : 'secondary'}
          className={to ? 'line-through' : undefined}
          aria-label={to ? `${from.text}, replaced` : undefined}
        >
          {from.text}
        </QelText>
      )}
      {to && (
        <View className="shrink flex-row items-center gap-xs">
          <Icon name="arrow-right" size={14} color="orange9" />
          {to.icon}
          <QelText {...look} color="brand" className="shrink">
            {to.text}
          </QelText>
        </View>
      )}
    </Line>
  );
}

/**
 * Takes the name of an icon, drawn in the shared size and color, or a finished element such as the
 * tag dots, which is shown unchanged.
 */
const Mark = ({ icon, children }: PropsWithChildren<{ icon: ReactElement | IconName }>) => (
  <Line>
    {typeof icon === 'string' ? <Icon name={icon} size={14} color="orange9" /> : icon}
    <QelText size="sm" color="brand">
      {children}
    </QelText>
  </Line>
);

/**
 * No owner means shared. With `newOwnerIsJoint` set and no `newOwnerUser`, the new side therefore
 * reads as the shared label with the shared avatar, without a case of its own.
 */
const toOwner = (owner: Maybe<Owner>): Value => ({
  text: owner?.displayName ?? OWNERSHIP_SHARED_LABEL,
  icon: (
    <OwnershipAvatar
      userId={owner?.id ?? OWNERSHIP_SHARED_VALUE}
      userName={owner?.displayName}
      userProfilePictureUrl={owner?.profilePictureUrl}
      avatarSize={16}
      showLabel={false}
    />
  ),
});

const { logo, icon: glyph } = BUSINESS_ENTITY_LOGO_SIZES.small;

/**
 * No business stands for the household, with its label and a home icon. For a real business the
 * icon name is left undefined, so the logo component settles what appears when there is no logo.
 */
const toBusiness = (business: Maybe<Business>): Value => ({
  text: business?.name ?? BUSINESS_ENTITY_HOUSEHOLD_LABEL,
  icon: (
    <BusinessEntityLogo
      logoUrl={business?.logoUrl}
      color={business?.color}
      emptyStateIconName={business ? undefined : 'home-filled'}
      size={logo}
      iconSize={glyph}
      borderRadius={6}
    />
  ),
});

/**
 * A goal's name may be missing, while `Value` needs a string, so the picture then stands alone.
 */
const toGoal = (goal: Goal): Value => ({ text: goal.name ?? '', icon: <RoundedGoalImage {...goal} size="md" /> });

/** A transaction with every change that the rule would make to it. */
export function PreviewTransactionChangeRow(props: Props) {
  // `||` is used for the name so that an empty string also gets the default. A new goal can come
  // without a current one, and then no old value is shown. The tag count is made a boolean because
  // a bare 0 would be rendered as a child, and React Native doesn't allow text outside a text
  // component.
  const { newTags, newSavingsGoal, savingsGoal } = props;
  return (
    <View className="flex-row gap-default border-t border-divider-primary bg-background-primary p-default">
      <View className="flex-1 gap-1.5">
        <Change
          isTitle
          from={{ text: props.name || DEFAULT_MERCHANT_NAME }}
          to={props.newName ? { text: props.newName } : undefined}
        />
        <Change from={{ text: props.category }} to={props.newCategory ? { text: props.newCategory } : undefined} />
        {(props.newOwnerUser || props.newOwnerIsJoint) && (
          <Change from={toOwner(props.ownedByUser)} to={toOwner(props.newOwnerUser)} />
        )}
        {(props.newBusinessEntity || props.newBusinessEntityIsUnassigned) && (
          <Change from={toBusiness(props.businessEntity)} to={toBusiness(props.newBusinessEntity)} />
        )}
        {newSavingsGoal && <Change from={savingsGoal ? toGoal(savingsGoal) : undefined} to={toGoal(newSavingsGoal)} />}
        {!!newTags?.length && (
          <Mark icon={<TransactionTagDots tags={newTags} />}>{newTags.map(({ name }) => name).join(', ')}</Mark>
        )}
        {!!props.newReviewStatus && (
          <Mark icon="check-circle">
            {getDescriptionForReviewStatus(props.newReviewStatus, props.newNeedsReviewByUser?.displayName)}
          </Mark>
        )}
        {props.newIsLinkedToPaydownBudget && <Mark icon="link">Counts toward paying down debt</Mark>}
        {props.newHideFromReports && <Mark icon="eye-off">Hidden</Mark>}
        {props.newSplitTransactions && <Mark icon="split">Split</Mark>}
      </View>
      <MoneyText amount={props.amount} />
    </View>
  );
}
