/*
 * Puts the actions of a rule into words for its row in the list, one line for each action that is
 * set. Plain actions go straight into a Line, while the owner and the business have small
 * components that add a picture and receive the whole rule as props. Below the actions come a
 * notice for a rule that has none left, and a note on when the rule last ran.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { BusinessEntityLogo } from '@/screens/businessEntities/shared/BusinessEntityLogo';
import { BUSINESS_ENTITY_LOGO_SIZES } from '@/screens/businessEntities/shared/constants';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { countTransactions } from '@common/copy/transactions';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '@common/lib/businessEntitySet';
import { formatRelativeTime, parseISODate } from '@common/lib/dates';
import { OWNERSHIP_SHARED_LABEL, OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { splitAmountTypeToString } from '@common/lib/rules/describeRule';
import { getRuleFormValues, type TransactionRule } from '@common/lib/rules/openRule';
import { validateRule } from '@common/lib/rules/validateRule';
import { formatCategory } from '@common/lib/strings';
import { getDescriptionForReviewStatus } from '@common/lib/transactionFilters/reviewStatus';

/**
 * `before` stands in front of the icon and the children behind it, as in "Set owner to", avatar,
 * name. Without `before`, the icon opens the line.
 */
type LineProps = PropsWithChildren<{ before?: string; icon?: ReactNode; className?: string }>;

function Line({ before, icon, className, children }: LineProps) {
  // Both texts share these props, so they look alike. `as const` keeps the values as literal types
  // instead of widening them to string.
  const text = { size: 'sm', color: 'secondary', className } as const;
  return (
    <View className="flex-row flex-wrap items-center gap-1.5">
      {!!before && <QelText {...text}>{before}</QelText>}
      {icon}
      <QelText {...text}>{children}</QelText>
    </View>
  );
}

/**
 * The small size has two measures: `logo` for the whole image and `glyph` for the icon within it.
 */
const { logo, icon: glyph } = BUSINESS_ENTITY_LOGO_SIZES.small;

/**
 * Joint ownership wins over a named owner, in the avatar as well as in the label, so the two can't
 * disagree. Either one is enough for the line to be shown.
 */
function OwnerLine({ actionSetOwner: owner, actionSetOwnerIsJoint: isJoint }: TransactionRule) {
  const avatar = (
    <OwnershipAvatar
      userId={isJoint ? OWNERSHIP_SHARED_VALUE : owner?.id}
      userName={owner?.displayName}
      userProfilePictureUrl={owner?.profilePictureUrl}
      avatarSize={16}
      showLabel={false}
    />
  );
  return (
    <Line before="Set owner to" icon={avatar}>
      {isJoint ? OWNERSHIP_SHARED_LABEL : owner?.displayName}
    </Line>
  );
}

/**
 * Follows the same pattern as OwnerLine: the unassigned flag decides the label before the business
 * name does. The home icon is passed for that case alone; otherwise the logo component gets no
 * icon name.
 */
function BusinessLine({
  actionSetBusinessEntity: business,
  actionSetBusinessEntityIsUnassigned: isUnassigned,
}: TransactionRule) {
  const image = (
    <BusinessEntityLogo
      logoUrl={business?.logoUrl}
      color={business?.color}
      emptyStateIconName={isUnassigned ? 'home-filled' : undefined}
      size={logo}
      iconSize={glyph}
      borderRadius={6}
    />
  );
  return (
    <Line before="Set business to" icon={image}>
      {isUnassigned ? BUSINESS_ENTITY_HOUSEHOLD_LABEL : business?.name}
    </Line>
  );
}

/** An action is gone with the record that it used, such as a goal. */
const hasNoAction = (rule: TransactionRule) => !!validateRule(getRuleFormValues(rule))?.actions;

/** One line for each action, and when the rule last changed something. */
export function RuleActionSubtitle({ rule }: { rule: TransactionRule }) {
  // The `!!` in front of counts and strings below matters: `&&` would hand on a 0 or an empty
  // string, and React Native fails on bare text or numbers outside a text element. With an empty
  // tag list, `!!tags?.length` gives false and nothing is drawn.
  const { addTagsAction: tags, splitTransactionsAction: split, lastAppliedAt } = rule;
  // The notice about deleted records depends on the form validation, run on the rule's values as
  // the editor would hold them: an error under `actions` brings it up. The last line needs
  // `lastAppliedAt`; a missing count is then shown as 0. Tags are joined by commas, so Food and
  // Travel read "Add tags Food, Travel".
  return (
    <View className="gap-2xs pt-xs">
      {rule.setMerchantAction && <Line>{`Rename to ${rule.setMerchantAction.name}`}</Line>}
      {rule.setCategoryAction && <Line>{`Recategorize to ${formatCategory(rule.setCategoryAction)}`}</Line>}
      {(rule.actionSetOwner || rule.actionSetOwnerIsJoint) && <OwnerLine {...rule} />}
      {rule.setHideFromReportsAction && (
        <Line icon={<Icon name="eye-off" size={14} color="content.secondary" />}>Hide transaction</Line>
      )}
      {rule.setLinkToPaydownBudgetAction && <Line>Link to pay down goal</Line>}
      {!!tags?.length && (
        <Line icon={<Icon name="tag" size={14} color="content.secondary" />}>
          {`Add tags ${tags.map(({ name }) => name).join(', ')}`}
        </Line>
      )}
      {!!rule.reviewStatusAction && (
        <Line>
          {`Review status: ${getDescriptionForReviewStatus(
            rule.reviewStatusAction,
            rule.needsReviewByUserAction?.displayName,
            rule.unassignNeedsReviewByUserAction,
          )}`}
        </Line>
      )}
      {rule.linkGoalAction && <Line>{`Link to goal ${rule.linkGoalAction.name}`}</Line>}
      {rule.linkSavingsGoalAction && <Line>{`Link to goal ${rule.linkSavingsGoalAction.name}`}</Line>}
      {(rule.actionSetBusinessEntity || rule.actionSetBusinessEntityIsUnassigned) && <BusinessLine {...rule} />}
      {split && (
        <Line>{`Split into ${countTransactions(split.splitsInfo.length)} by ${splitAmountTypeToString(split.amountType)}`}</Line>
      )}
      {hasNoAction(rule) && <Line>Does nothing, since what it used was deleted</Line>}
      {!!lastAppliedAt && (
        <Line className="italic">
          {`${pluralize('transaction', rule.recentApplicationCount ?? 0, { inclusive: true })} updated · Last applied ${formatRelativeTime(parseISODate(lastAppliedAt))} ago`}
        </Line>
      )}
    </View>
  );
}
